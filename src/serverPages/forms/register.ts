import { lazyView } from '@/platform/ui/lazyView';
import { registerWidgetView, WidgetTypeV4 } from '@/serverPages/pages/widgetViews';

registerWidgetView(
  WidgetTypeV4.FORM_V4,
  lazyView(async () => (await import('./GenericFormWidget')).GenericFormWidget),
);
registerWidgetView(
  WidgetTypeV4.SUBMIT_BUTTON_WIDGET,
  lazyView(async () => (await import('./SubmitButtonWidget')).SubmitButtonWidget),
);
