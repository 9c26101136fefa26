import { lazyView } from '@/platform/ui/lazyView';
import { AnimatedMultiWidgetPage } from './animated/AnimatedMultiWidgetPage';
import { registerPageLayout } from './pageLayouts';

registerPageLayout(
  'TABS_SLOT',
  lazyView(async () => (await import('./list/TabsSlot')).TabsSlotPage),
);
registerPageLayout(
  'TabView',
  lazyView(async () => (await import('./tabView/TabViewPage')).TabViewPage),
);
// Loaded at once, because the home page has this layout, and most starts open it.
registerPageLayout('ANIMATED_MULTI_WIDGET_PAGE', AnimatedMultiWidgetPage);
