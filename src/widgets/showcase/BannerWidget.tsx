import type { BannerWidgetData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

export function BannerWidget(_props: WidgetProps<BannerWidgetData>) {
  return null;
}
