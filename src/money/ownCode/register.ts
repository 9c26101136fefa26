import { lazyView } from '@/platform/ui/lazyView';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';

registerWidgetView(
  'QR_DISPLAY_WIDGET',
  lazyView(async () => (await import('./QRWidget')).QRWidget),
);
