import type { CarouselItem } from '@/network/wire/carousel';

interface Props {
  items: readonly CarouselItem[];
  /** As the server sends them. */
  marginLeft?: number;
  marginRight?: number;
}

export function StackCarousel(_: Props) {
  return null;
}
