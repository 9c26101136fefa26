import { registerActionHandler } from '@/designsystem/button/buttonActionHandler';
import { lazyView } from '@/platform/ui/lazyView';
import { registerCardView } from '@/serverPages/cards/cardViews';
import { useActionHandler } from './useActionHandler';

registerActionHandler(useActionHandler);

registerCardView(
  'ERROR_CARD',
  lazyView(async () => (await import('./errorScreens/ErrorScreen')).ErrorScreenWidget),
);
