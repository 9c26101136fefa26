/*
 * Registers the 'TABS_SLOT' layout on import, its module behind a dynamic import.
 */
import { lazyView } from '@/platform/view/lazyView';
import { registerPageLayout } from '../pageLayouts';

registerPageLayout(
  'TABS_SLOT',
  lazyView(async () => (await import('./TabsSlotPage')).TabsSlotPage),
);
