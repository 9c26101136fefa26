import type { KeyValueWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';

export function KeyValueWidget(_props: WidgetProps<KeyValueWidgetData>) {
  return null;
}
