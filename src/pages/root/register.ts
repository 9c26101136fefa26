import { registerPageLayout } from '../pageLayouts';

import { lazyView } from '@/platform/view/lazyView';

registerPageLayout(
  'TABS_SLOT',
  lazyView(async () => (await import('./TabsSlotPage')).TabsSlotPage),
);
