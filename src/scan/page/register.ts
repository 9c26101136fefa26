/*
 * Importing this module registers the `CAMERA` layout, its page loaded lazily.
 */
import { registerPageLayout } from '@/pages/pageLayouts';
import { lazyView } from '@/platform/ui/lazyView';

registerPageLayout(
  'CAMERA',
  lazyView(async () => (await import('./CameraHolderPage')).CameraHolderPage),
);
