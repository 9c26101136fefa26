import type { ProductAnnouncementData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

export function ProductAnnouncementWidget(_props: WidgetProps<ProductAnnouncementData>) {
  return null;
}
