import { registerCardView } from '@/cards/cardViews';
import { lazyView } from '@/platform/ui/lazyView';

registerCardView(
  'ERROR_CARD',
  lazyView(async () => (await import('./ErrorScreenWidget')).ErrorScreenWidget),
);
