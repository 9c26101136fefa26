import type { PageLayoutProps } from '@/pages/pageLayouts';

/** All payments of the user. */
export function LedgerPage(_props: PageLayoutProps) {
  return null;
}

/** Their recharges. */
export function BillsHistoryPage(_props: PageLayoutProps) {
  return null;
}
