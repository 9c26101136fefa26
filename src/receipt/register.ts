import { registerPageLayout } from '@/pages/pageLayouts';
import { lazyView } from '@/platform/ui/lazyView';

registerPageLayout(
  'TxnDetailV3',
  lazyView(async () => (await import('./TransactionDetailPage')).TransactionDetailPage),
);
