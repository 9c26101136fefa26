import { lazyView } from '@/platform/ui/lazyView';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';

const plans = () => import('./RechargeCardsSearchWidget');

registerPageLayout(
  'Recharge',
  lazyView(async () => (await plans()).RechargeCardsSearchWidget),
);
// The plan picker needs a whole page. As a widget among others, it draws nothing.
registerWidgetView('RECHARGE_CARD_SEARCH_WIDGET', () => null);
registerWidgetView(
  'RECHARGE_DETAILS_WIDGET',
  lazyView(async () => (await import('./RechargeDetailsWidget')).RechargeDetailsWidget),
);
