import type { WidgetProps } from '@/network/wire/widget';

/** The history among the widgets of a plain page. */
export function ClientTransactionHistoryWidget(_props: WidgetProps<object>) {
  return null;
}
