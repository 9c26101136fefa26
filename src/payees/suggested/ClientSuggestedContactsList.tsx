import type { CardSummaryListData, WidgetProps } from '@/network/wire/widget';

/** The people whom the user paid last; the server's while there are too few. */
export function ClientSuggestedContactsList(_props: WidgetProps<CardSummaryListData>) {
  return null;
}
