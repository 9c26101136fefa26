import { useRef, useState, type ComponentType } from 'react';
import { View } from 'react-native';
import { Pager, type PagerHandle } from '@/designsystem/pager/Pager';
import type { CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';
import { windowWidth } from '@/platform/system/windowSize';
import { lazyView } from '@/platform/ui/lazyView';
import { reportClick } from '@/serverPages/actions/runAction';
import { heightAt } from '../pictureSizes';
import { EmptyPage, placeName, TappablePicture } from '../TappablePicture';
import { movedCloser, stepTime } from './carouselRules';

interface Props extends Pick<
  CarouselWidgetData,
  'loop' | 'autoPlay' | 'autoPlayInterval' | 'stopAutoScrollOnInteraction'
> {
  items: readonly CarouselItem[];
}

const PAGE_WIDTH = 0.9 * windowWidth;
/** The height of a carousel whose first page is a gauge, which grows with the window. */
const GAUGE_HEIGHT = 405 * Math.max(windowWidth / 360, 1);

/** The side pages are smaller and partly behind the front page. The first page sets the height. */
export function ParallaxCarousel({
  items,
  loop,
  autoPlay,
  autoPlayInterval,
  stopAutoScrollOnInteraction,
}: Props) {
  const pager = useRef<PagerHandle>(null);
  const [isStepping, setIsStepping] = useState(autoPlay ?? false);
  const first = items[0]?.value;
  const showNext = () => pager.current?.next();

  return (
    <View
      // This is called before the views inside get a touch. With `false` they still get it.
      onStartShouldSetResponderCapture={() => {
        if (stopAutoScrollOnInteraction) {
          setIsStepping(false);
        }
        return false;
      }}
    >
      <Pager
        key={first?.viewType}
        ref={pager}
        count={items.length}
        pageWidth={PAGE_WIDTH}
        width={windowWidth}
        height={isGauge(first?.viewType) ? GAUGE_HEIGHT : heightAt(PAGE_WIDTH, first?.primaryImage)}
        end={loop ? 'LOOP' : 'STOP'}
        look={parallax}
        interval={isStepping ? stepTime(autoPlayInterval, 7000) : undefined}
        renderPage={(page) => {
          const item = items[page] ?? {};
          const ItemView = carouselItemMapper(item.value?.viewType);
          return (
            <ItemView item={item} place={placeName(page, items.length)} onNextPress={showNext} />
          );
        }}
      />
    </View>
  );
}

export interface ParallaxItemProps {
  item: CarouselItem;
  /** The position of the item, such as "2 of 5". */
  place: string;
  /** Brings the next page to the front. */
  onNextPress: () => void;
}

const ProgressCarouselItem = lazyView(
  async () => (await import('./ProgressCarouselItem')).ProgressCarouselItem,
);

const isGauge = (viewType?: string) => viewType === 'PROGRESS_WIDGET';

function carouselItemMapper(viewType?: string): ComponentType<ParallaxItemProps> {
  return isGauge(viewType) ? ProgressCarouselItem : PictureItem;
}

function PictureItem({ item, place }: ParallaxItemProps) {
  const { value, action } = item;
  const isTracked = Object.keys(action?.tracking ?? {}).length > 0;
  return value?.primaryImage ? (
    <TappablePicture
      image={value.primaryImage}
      width={PAGE_WIDTH}
      height={heightAt(PAGE_WIDTH, value.primaryImage)}
      action={action}
      title={value.componentTitle?.text}
      place={place}
      shareType={isTracked ? 'CLIENT_SHARE' : undefined}
      onShare={() => reportClick(action?.tracking)}
    />
  ) : (
    <EmptyPage place={place} />
  );
}

const parallax = movedCloser(35);
