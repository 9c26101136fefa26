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
// The home page has this layout, and most starts open it. So its code is loaded at the start.
registerPageLayout('ANIMATED_MULTI_WIDGET_PAGE', AnimatedMultiWidgetPage);
