/*
 * Importing this module registers the widget's view, whose code loads through a dynamic import.
 */
import { registerWidgetView } from '@/pages/widgetViews';
import { lazyView } from '@/platform/ui/lazyView';

registerWidgetView(
  'QR_DISPLAY_WIDGET',
  lazyView(async () => (await import('./QRWidget')).QRWidget),
);
