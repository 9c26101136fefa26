import { useEffect, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { Pager, type PageLook } from '@/designsystem/pager/Pager';
import { number } from '@/designsystem/styles/styleReaders';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { CarouselItem, CarouselWidgetData } from '@/network/wire/carousel';
import type { ImageValue } from '@/network/wire/value';
import { pictureSize, placeName } from './carouselRules';
import { TappablePicture } from './TappablePicture';

const GAP = 8;
const STEP_TIME = 3000;

interface Props extends Pick<CarouselWidgetData, 'carouselBehaviour' | 'carouselScrollType'> {
  items: readonly CarouselItem[];
}

/** Pictures with their titles, and above them the banner of the one in front. */
export function PlainCarousel({ items, carouselBehaviour, carouselScrollType }: Props) {
  const { width } = useWindowDimensions();
  const [front, setFront] = useState(0);
  const isAuto = carouselScrollType === 'AUTO';
  const isDeck = carouselBehaviour === 'ANIMATED_GLIDE_DECK';
  const widest = isDeck ? 0.6 * width : width;
  const pictures = items.flatMap(({ value }) => value?.primaryImage ?? []);
  const cardWidth = isDeck
    ? widest
    : Math.max(...pictures.map((picture) => pictureSize(picture, widest).width), 0) || widest;

  // Only a carousel that steps by itself changes its banner. Its room stays, or the page would jump.
  const banners = (isAuto ? items : items.slice(0, 1)).map(({ value }) => value?.bannerImage);
  const bannerHeight = Math.max(...banners.map((banner) => number(banner?.height) ?? 0));

  return (
    <View>
      {bannerHeight > 0 && (
        <View style={{ height: bannerHeight }}>
          <Banner key={front} value={banners[front]} />
        </View>
      )}
      <Pager
        count={items.length}
        pageWidth={isDeck ? cardWidth : cardWidth + GAP}
        width={width}
        align={bannerHeight > 0 && !isDeck ? 'start' : 'center'}
        end="REWIND"
        look={isDeck ? slideLook : undefined}
        interval={isAuto ? STEP_TIME : undefined}
        onRest={isAuto ? setFront : undefined}
        renderPage={(page) => (
          <RenderCard item={items[page]} width={cardWidth} place={placeName(page, items.length)} />
        )}
      />
    </View>
  );
}

/** Fades in when it takes the place of another one. */
function Banner({ value }: { value?: ImageValue }) {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: 1,
      duration: 200,
      useNativeDriver: nativeDriver,
    });
    fade.start();
    return () => fade.stop();
  }, [opacity]);

  return (
    <Animated.View style={{ opacity }}>
      <TesselImageComponent value={value} style={styles.banner} resizeMode="cover" />
    </Animated.View>
  );
}

interface CardProps {
  item?: CarouselItem;
  width: number;
  place: string;
}

function RenderCard({ item, width, place }: CardProps) {
  if (!item?.value) {
    return null;
  }
  const { componentTitle, primaryImage } = item.value;
  return (
    <TappablePicture
      {...pictureSize(primaryImage, width)}
      image={primaryImage}
      resizeMode="contain"
      action={item.action}
      title={componentTitle?.text}
      place={place}
      shareType="CLIENT_SHARE"
      style={[styles.card, { width }]}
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

/** Slides stand upright in front and turn away at the sides. */
const slideLook: PageLook = (distance) => {
  const follow = <Value extends number | string>(previous: Value, front: Value, next: Value) =>
    distance.interpolate({
      inputRange: [-1, 0, 1],
      outputRange: [previous, front, next] as number[],
      extrapolate: 'clamp',
    });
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
