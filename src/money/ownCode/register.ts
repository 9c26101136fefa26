import { lazyView } from '@/platform/ui/lazyView';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { registerOwnCodePicture } from '@/serverPages/widgets/ownCodePicture';

registerWidgetView(
  'QR_DISPLAY_WIDGET',
  lazyView(async () => (await import('./QRWidget')).QRWidget),
);

registerOwnCodePicture(lazyView(async () => (await import('./OwnCodeRequest')).OwnCodeRequest));
