/*
 * Picks the carousel for a server record and passes the items on to it. The presentation comes
 * from the rules module, and the table below maps it to a component.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { CarouselWidgetData } from '@/network/wire/carousel';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { concatFilmUrl, concatImageUrl, presentationOf, type Presentation } from './carouselRules';
import { ParallaxCarousel } from './ParallaxCarousel';
import {
  FullWidthMultiBannerCarousel,
  LeftAlignedCarousel,
  MultipleCarouselWidget,
} from './pictureCarousels';
import { PlainCarousel } from './PlainCarousel';
import { StackCarousel } from './StackCarousel';
import { VideoCarousel } from './VideoCarousel';

/**
 * Draws one of seven carousels. When the pictures or films change, all but the parallax carousel
 * start at the first page again.
 */
export function CarouselWidget({ widgetData, dataId }: WidgetProps<CarouselWidgetData>) {
  const { formatViewStylesForUI } = useStyles();
  const items = listOf(widgetData.renderableComponents);
  // An empty or missing list draws nothing, not even the container. The hook above must stay ahead
  // of this return.
  if (items.length === 0) {
    return null;
  }
  const { containerStyle } = widgetData;
  // React discards a carousel and its state when its key changes, which is what resets the page.
  // New data with the same pictures keeps the page.
  const key = concatImageUrl(items);
  // The type demands an entry for every presentation, and the functions ensure that only the
  // chosen element is created.
  const carousels: Record<Presentation, () => ReactNode> = {
    PARALLAX: () => <ParallaxCarousel {...widgetData} items={items} />,
    MULTIPLE: () => <MultipleCarouselWidget key={key} {...widgetData} items={items} />,
    // Keyed by the films, so a new film resets it even if the pictures stay the same.
    FILMS: () => <VideoCarousel key={concatFilmUrl(items)} items={items} dataId={dataId} />,
    STACK: () => (
      <View style={formatViewStylesForUI(containerStyle)}>
        <StackCarousel
          key={key}
          items={items}
          marginLeft={containerStyle?.marginLeft}
          marginRight={containerStyle?.marginRight}
        />
      </View>
    ),
    BANNERS: () => (
      <FullWidthMultiBannerCarousel
        key={key}
        items={items}
        loop={widgetData.infiniteScrollable}
        timer={widgetData.timer}
        isAutoScroll={widgetData.carouselScrollType === 'AUTO'}
      />
    ),
    LEFT_ALIGNED: () => <LeftAlignedCarousel key={key} items={items} />,
    PLAIN: () => <PlainCarousel key={key} {...widgetData} items={items} />,
  };
  return carousels[presentationOf(widgetData)]();
}
