import type { WidgetProps } from '@/network/wire/widget';

export function SwiperWidget(_props: WidgetProps<unknown>) {
  return null;
}
