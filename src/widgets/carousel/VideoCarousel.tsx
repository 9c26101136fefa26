import type { CarouselItem } from '@/network/wire/carousel';

interface Props {
  items: readonly CarouselItem[];
  dataId?: string;
}

export function VideoCarousel(_: Props) {
  return null;
}
