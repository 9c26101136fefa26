import { lazyView } from '@/platform/ui/lazyView';
import { registerWidgetView, WidgetTypeV4 } from '@/serverPages/pages/widgetViews';

registerWidgetView(
  WidgetTypeV4.LOADING_WIDGET,
  lazyView(async () => (await import('./LoadingWidget')).LoadingWidget),
);
registerWidgetView(
  WidgetTypeV4.RICH_LOADING_WIDGET,
  lazyView(async () => (await import('./RichLoadingWidget')).RichLoadingWidget),
);
