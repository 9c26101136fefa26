import type { CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';

interface Props extends Pick<
  CarouselWidgetData,
  'loop' | 'autoPlay' | 'autoPlayInterval' | 'stopAutoScrollOnInteraction'
> {
  items: readonly CarouselItem[];
}

export function ParallaxCarousel(_: Props) {
  return null;
}
