import type { CardWidgetData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

export function CardWidget(_props: WidgetProps<CardWidgetData>) {
  return null;
}
