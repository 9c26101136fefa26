/*
 * Registers the transaction detail page as `TxnDetailV3`, its module imported dynamically.
 */
import { lazyView } from '@/platform/ui/lazyView';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';

registerPageLayout(
  'TxnDetailV3',
  lazyView(async () => (await import('./TransactionDetailPage')).TransactionDetailPage),
);
