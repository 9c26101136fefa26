import { lazyView } from '@/platform/ui/lazyView';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';

registerPageLayout(
  'CAMERA',
  lazyView(async () => (await import('./CameraHolderPage')).CameraHolderPage),
);
