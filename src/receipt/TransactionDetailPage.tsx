import type { PageLayoutProps } from '@/pages/pageLayouts';

/** Shows one transaction: its animation first, then the receipt over the page's own slots. */
export function TransactionDetailPage(_props: PageLayoutProps) {
  return null;
}
