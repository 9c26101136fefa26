/*
 * Lays out the items as pages of tappable pictures, either flat or as a tilted deck, with an
 * optional banner above them. Sizes are derived from the items and the window at each render, and
 * the pager then asks for one card per page. When the pager comes to rest it reports the page, and
 * in automatic mode that number picks the banner and starts its fade.
 */
import { useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { Pager, type PageLook } from '@/designsystem/pager/Pager';
import { number } from '@/designsystem/styles/styleReaders';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';
import { pictureSize } from '../pictureSizes';
import { EmptyPage, placeName, TappablePicture } from '../TappablePicture';

const GAP = 8;
const STEP_TIME = 3000;

interface Props extends Pick<CarouselWidgetData, 'carouselBehaviour' | 'carouselScrollType'> {
  items: readonly CarouselItem[];
}

/** Pictures with titles. If the server sends banners, one of them is shown above the pictures. */
export function PlainCarousel({ items, carouselBehaviour, carouselScrollType }: Props) {
  const { width } = useWindowDimensions();
  const [resting, setResting] = useState(0);
  // It starts at 1, so the first banner is visible at once, without a fade.
  const [bannerOpacity] = useState(() => new Animated.Value(1));
  const isAuto = carouselScrollType === 'AUTO';
  const isDeck = carouselBehaviour === 'ANIMATED_GLIDE_DECK';
  const widest = isDeck ? 0.6 * width : width;
  const pictures = items.flatMap(({ value }) => value?.primaryImage ?? []);
  // A deck card takes 60% of the window, so 240 of 400. Otherwise the widest picture sets the
  // width for all cards. The 0 keeps `Math.max` from giving -Infinity when there are no pictures,
  // and `|| widest` then turns that 0 into the full width.
  const cardWidth = isDeck
    ? widest
    : Math.max(...pictures.map((picture) => pictureSize(picture, widest).width), 0) || widest;

  // The banner only changes if the carousel steps by itself. The area of the banner has the height
  // of the highest one, so that the page doesn't jump.
  const banners = (isAuto ? items : items.slice(0, 1)).map(({ value }) => value?.bannerImage);
  const bannerInFront = isAuto ? resting : 0;
  // Without items this is -Infinity, which fails the `> 0` tests below just as 0 does, so no
  // banner area is drawn.
  const bannerHeight = Math.max(...banners.map((banner) => number(banner?.height) ?? 0));

  const align = bannerHeight > 0 && !isDeck ? 'start' : 'center';

  // The opacity has to drop to 0 first, or the new banner would appear at full strength and the
  // 200 ms fade would have nothing to do.
  const showBanner = () => {
    bannerOpacity.setValue(0);
    Animated.timing(bannerOpacity, {
      toValue: 1,
      duration: 200,
      useNativeDriver: nativeDriver,
    }).start();
  };

  return (
    <View>
      {bannerHeight > 0 && (
        <Animated.View style={{ height: bannerHeight, opacity: bannerOpacity }}>
          <TesselImageComponent
            key={bannerInFront}
            value={banners[bannerInFront]}
            style={styles.banner}
            resizeMode="cover"
          />
        </Animated.View>
      )}
      <Pager
        count={items.length}
        pageWidth={isDeck ? cardWidth : cardWidth + GAP}
        width={width}
        align={align}
        end="REWIND"
        look={isDeck ? slideLook : undefined}
        interval={isAuto ? STEP_TIME : undefined}
        onRest={(page) => {
          setResting(page);
          if (isAuto) {
            showBanner();
          }
        }}
        renderPage={(page) => (
          <RenderCard
            item={items[page]}
            place={placeName(page, items.length)}
            style={{ width: cardWidth, alignSelf: align === 'center' ? 'center' : 'flex-start' }}
          />
        )}
      />
    </View>
  );
}

interface CardProps {
  item?: CarouselItem;
  place: string;
  style: ViewStyle & { width: number };
}

/**
 * A title or a picture alone is enough for a card. With neither, the page stays but shows a
 * placeholder, so the numbering of the other pages doesn't shift.
 */
function RenderCard({ item, place, style }: CardProps) {
  const { componentTitle, primaryImage } = item?.value ?? {};
  if (!componentTitle?.text && !primaryImage) {
    return <EmptyPage place={place} />;
  }
  return (
    <TappablePicture
      {...pictureSize(primaryImage, style.width)}
      image={primaryImage}
      resizeMode="contain"
      action={item?.action}
      title={componentTitle?.text}
      place={place}
      shareType="CLIENT_SHARE"
      style={[styles.card, style]}
    >
      {componentTitle?.text ? (
        <View style={styles.title}>
          <RichTextView
            richTextValue={componentTitle}
            variant={TypographyVariant.Heading6}
            weight={FontWeight.Medium}
          />
        </View>
      ) : null}
    </TappablePicture>
  );
}

/** The slide in front is upright, and the slides at the sides are turned away. */
const slideLook: PageLook = (distance) => {
  // Maps the distance from the front to a value: halfway between 0 and 1, an opacity of 1 and 0.5
  // gives 0.75. Clamping keeps slides further out, such as at 2, at the value for 1. The cast is
  // for the type checker, as angles are passed as strings.
  const follow = <Value extends number | string>(previous: Value, front: Value, next: Value) =>
    distance.interpolate({
      inputRange: [-1, 0, 1],
      outputRange: [previous, front, next] as number[],
      extrapolate: 'clamp',
    });
  // The perspective has to come before the rotation. Without it a turned slide would just look
  // narrower, with no depth.
  return {
    flexGrow: 1,
    justifyContent: 'center',
    opacity: follow(0.5, 1, 0.5),
    transform: [
      { perspective: 1000 },
      { rotateY: follow('40deg', '0deg', '-45deg') },
      { scaleY: follow(0.8, 1, 0.8) },
      { translateX: follow(20, 0, -20) },
    ],
  };
};

const styles = StyleSheet.create({
  banner: { width: '100%' },
  card: { alignItems: 'center' },
  title: { maxWidth: '100%' },
});
