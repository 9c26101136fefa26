/*
 * Draws rows of pictures in three arrangements, each on a `Pager` or, for a strip without
 * automatic steps, on a `ScrollView`. The picture of the first item sets the measures of the whole
 * pager, so each carousel draws nothing if that picture is missing, even when later items have
 * one. The pager asks for pages by number, and `Picture` turns a number into a tappable picture or
 * an empty page. The window's width is read on each render, so the sizes follow a rotation of the
 * device.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Pager } from '@/designsystem/pager/Pager';
import { points } from '@/designsystem/styles/styleReaders';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';
import { heightAt, pictureShape, pictureSize } from '../pictureSizes';
import {
  EmptyPage,
  placeName,
  TappablePicture,
  type TappablePictureProps,
} from '../TappablePicture';
import { stepTime } from './carouselRules';

interface ItemsProps {
  items: readonly CarouselItem[];
}

/** Shows one large card at a time, and a part of the next one at the right. */
export function LeftAlignedCarousel({ items }: ItemsProps) {
  const { width } = useWindowDimensions();
  const first = items[0]?.value?.primaryImage;
  if (!first) {
    return null;
  }
  const shape = pictureShape(first);
  // In a window of 400 a card is 328 wide and a step is 340. With the margin of 22 the front card
  // spans 22 to 350 and the next one begins at 362, which leaves 38 points of it in view.
  const pictureWidth = 0.82 * width;
  return (
    <Pager
      count={items.length}
      pageWidth={pictureWidth + 12}
      width={width}
      height={(0.84 * width) / shape}
      align="start"
      renderPage={(page) => (
        <Picture
          items={items}
          page={page}
          size={{ width: pictureWidth, height: pictureWidth / shape }}
          shareType="CLIENT_SHARE"
          style={styles.leftAligned}
        />
      )}
    />
  );
}

type MultipleProps = ItemsProps &
  Pick<CarouselWidgetData, 'gap' | 'containerStyle' | 'carouselScrollType'>;

/** Pictures side by side, in a strip that the user scrolls or in a pager that steps by itself. */
export function MultipleCarouselWidget({
  items,
  gap: givenGap,
  containerStyle,
  carouselScrollType,
}: MultipleProps) {
  // Hooks must run in the same order on each render, so they stay above the early return.
  const { formatViewStylesForUI } = useStyles();
  const { width } = useWindowDimensions();
  const first = items[0]?.value?.primaryImage;
  if (!first) {
    return null;
  }
  // The strip can't have a negative gap, so the pager has none either.
  const gap = Math.max(points(givenGap) ?? 0, 0);
  // In the strip this style comes after the gap and can override it. In the pager it only styles
  // the frame, and the steps keep using `gap`.
  const container = formatViewStylesForUI(containerStyle);
  // Serves both the strip and the pager. The strip builds its children with `map`, which is why
  // the key is set here.
  const picture = (page: number) => (
    <Picture
      key={page}
      items={items}
      page={page}
      size={pictureSize(items[page]?.value?.primaryImage, width)}
      resizeMode="contain"
      style={styles.rounded}
    />
  );
  // Any other scroll type, or none at all, leads to the strip, so nothing moves by itself unless
  // the server asks for AUTO.
  if (carouselScrollType !== 'AUTO') {
    return (
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={[{ gap }, container]}
      >
        {items.map((_, page) => picture(page))}
      </ScrollView>
    );
  }
  // All pages of the pager share this one size, since it moves by a fixed step: a first picture of
  // 300 with a gap of 12 gives steps of 312.
  const size = pictureSize(first, width);
  return (
    <View style={[styles.clipped, container]}>
      <Pager
        count={items.length}
        pageWidth={size.width + gap}
        width={width}
        height={size.height}
        align="start"
        end="LOOP"
        interval={2000}
        renderPage={picture}
      />
    </View>
  );
}

interface BannersProps extends ItemsProps {
  loop?: boolean;
  /**
   * If this is false, the pager gets no interval and `timer` has no effect.
   */
  isAutoScroll: boolean;
  /** Milliseconds between two steps of the carousel. */
  timer?: number;
}

/** Banners as wide as the window, with a dot for each. */
export function FullWidthMultiBannerCarousel({ items, loop, isAutoScroll, timer }: BannersProps) {
  const { width } = useWindowDimensions();
  // Set when the pager comes to rest, so the dots change after a movement and not during it.
  const [active, setActive] = useState(0);
  const first = items[0]?.value?.primaryImage;
  if (!first) {
    return null;
  }
  // Each banner gets the height that fits its own picture at full width, while the pager takes
  // that of page 0.
  const heightOf = (page: number) => heightAt(width, items[page]?.value?.primaryImage);
  return (
    <View>
      <Pager
        count={items.length}
        pageWidth={width}
        width={width}
        height={heightOf(0)}
        end={loop ? 'LOOP' : 'STOP'}
        interval={isAutoScroll ? stepTime(timer, 3000) : undefined}
        onRest={setActive}
        renderPage={(page) => (
          <Picture
            items={items}
            page={page}
            size={{ width, height: heightOf(page) }}
            style={styles.clipped}
          />
        )}
      />
      {items.length > 1 && (
        <View pointerEvents="none" style={styles.dots}>
          {items.map((_, page) => (
            <View key={page} style={[styles.dot, page === active && styles.activeDot]} />
          ))}
        </View>
      )}
    </View>
  );
}

interface PictureProps
  extends ItemsProps, Pick<TappablePictureProps, 'resizeMode' | 'shareType' | 'style'> {
  /**
   * The index in `items`, counted from 0.
   */
  page: number;
  size: { width: number; height: number };
}

function Picture({ items, page, size, ...area }: PictureProps) {
  // The fallback covers a number without an item, which then ends up as an empty page.
  const { value, action } = items[page] ?? {};
  // Empty pages get their place name too, so the count has no holes for screen readers.
  const place = placeName(page, items.length);
  return value?.primaryImage ? (
    <TappablePicture
      {...area}
      {...size}
      image={value.primaryImage}
      action={action}
      title={value.componentTitle?.text}
      place={place}
    />
  ) : (
    <EmptyPage place={place} />
  );
}

/**
 * The row of dots lies on top of the banner and takes up no room below it. Each dot needs 6 + 2 *
 * 2 = 10 points, so five of them are 50 wide.
 */
const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  leftAligned: { marginLeft: 22 },
  rounded: { borderRadius: 12, overflow: 'hidden', alignSelf: 'flex-start' },
  dots: {
    position: 'absolute',
    bottom: 16,
    alignSelf: 'center',
    flexDirection: 'row',
  },
  dot: {
    width: 6,
    height: 6,
    marginHorizontal: 2,
    borderRadius: 5,
    backgroundColor: tesselPalette.color_gray_300,
  },
  activeDot: { backgroundColor: tesselPalette.color_gray_500 },
});
