/*
 * Registers the views of two form widgets on import; each view's own module is imported only when
 * its loader runs.
 */
import { registerWidgetView, WidgetTypeV4 } from '@/pages/widgetViews';
import { lazyView } from '@/platform/ui/lazyView';

registerWidgetView(
  WidgetTypeV4.FORM_V4,
  lazyView(async () => (await import('./GenericFormWidget')).GenericFormWidget),
);
registerWidgetView(
  WidgetTypeV4.SUBMIT_BUTTON_WIDGET,
  lazyView(async () => (await import('./SubmitButtonWidget')).SubmitButtonWidget),
);
