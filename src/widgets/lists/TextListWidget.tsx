import type { TextListWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';

export function TextListWidget(_props: WidgetProps<TextListWidgetData>) {
  return null;
}
