import type { FooterWidgetData, WidgetProps } from '@/network/wire/widget';

export function FooterWidget(_props: WidgetProps<FooterWidgetData>) {
  return null;
}
