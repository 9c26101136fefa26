import type { VideoCardData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

export function VideoWidget(_props: WidgetProps<VideoCardData>) {
  return null;
}
