import { lazyView } from '@/platform/ui/lazyView';
import { registerPageLayout } from './pageLayouts';

registerPageLayout(
  'TABS_SLOT',
  lazyView(async () => (await import('./list/TabsSlot')).TabsSlotPage),
);
