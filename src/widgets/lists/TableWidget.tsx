import type { TableWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';

export function TableWidget(_props: WidgetProps<TableWidgetData>) {
  return null;
}
