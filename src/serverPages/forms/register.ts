import { lazyView } from '@/platform/ui/lazyView';
import { registerWidgetView, WidgetTypeV4 } from '@/serverPages/pages/widgetViews';
import { registerCustomFieldView } from './customFields/customFieldViews';

registerWidgetView(
  WidgetTypeV4.FORM_V4,
  lazyView(async () => (await import('./GenericFormWidget')).GenericFormWidget),
);
registerWidgetView(
  WidgetTypeV4.SUBMIT_BUTTON_WIDGET,
  lazyView(async () => (await import('./SubmitButtonWidget')).SubmitButtonWidget),
);

registerCustomFieldView(
  'OTP_FIELD',
  lazyView(async () => (await import('./customFields/OtpField')).OtpField),
);
registerCustomFieldView(
  'PINCODE',
  lazyView(async () => (await import('./customFields/PincodeField')).PincodeField),
);
registerCustomFieldView(
  'SEARCH_BOX',
  lazyView(async () => (await import('./customFields/SearchBoxField')).SearchBoxField),
);
