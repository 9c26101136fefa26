import type { MarkdownWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';

export function MarkdownWidget(_props: WidgetProps<MarkdownWidgetData>) {
  return null;
}
