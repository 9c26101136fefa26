import { useEffect, useState, useSyncExternalStore } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import {
  GestureDetector,
  useExclusiveGestures,
  usePanGesture,
  useTapGesture,
} from 'react-native-gesture-handler';
import { useTapAction } from '@/actions/useTapAction';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { number } from '@/designsystem/styles/styleReaders';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { CarouselItem } from '@/network/wire/carousel';
import { windowWidth } from '@/platform/system/windowSize';
import { pictureShape, placeName } from './carouselRules';
import { createStack, type StackCard } from './createStack';
import { throwSubstitute } from './throwSubstitute';

interface Props {
  items: readonly CarouselItem[];
  /** As the server sends them. */
  marginLeft?: number;
  marginRight?: number;
}

/** Cards on top of each other. The top one is thrown off to a side and comes up again from below. */
export function StackCarousel({ items, marginLeft, marginRight }: Props) {
  // A card without a picture can't be seen, nor thrown off.
  const shown = items.filter(({ value }) => value?.primaryImage);
  const margins = scaled(marginLeft) + scaled(marginRight);
  return shown.length > 0 ? (
    <Stack key={shown.length} items={shown} width={windowWidth - margins} />
  ) : null;
}

const scaled = (margin?: number) => tesselDimension.normalizeHorizontal(number(margin) ?? 0);

interface StackProps {
  items: readonly CarouselItem[];
  width: number;
}

function Stack({ items, width }: StackProps) {
  const [stack] = useState(() => createStack(items.length));
  const { cards, top } = useSyncExternalStore(stack.follow, stack.read);
  useEffect(() => stack.stop, [stack]);
  const tap = useTapAction();
  const itemAt = (place: number) => items[place % items.length] ?? {};
  const heightOf = ({ value }: CarouselItem) => {
    const { width: across, height } = value?.primaryImage ?? {};
    return width / pictureShape({ width: across, height });
  };
  const { value, action } = itemAt(top);

  return (
    <View
      {...throwSubstitute(stack.throwTop, () => tap(action))}
      aria-label={
        value?.primaryImage?.alternateText ||
        value?.componentTitle?.text ||
        placeName(top % items.length, items.length)
      }
      style={{ width, height: Math.max(...items.map(heightOf)) }}
    >
      {cards.toReversed().map((card) => (
        <Card
          key={card.place}
          card={card}
          item={itemAt(card.place)}
          size={{ width, height: heightOf(itemAt(card.place)) }}
          level={card.place - top}
          onTap={(tapped) => stack.tap(() => tap(tapped))}
        />
      ))}
    </View>
  );
}

interface CardProps {
  card: StackCard;
  item: CarouselItem;
  size: { width: number; height: number };
  /** 0 on top; below 0 while it flies off. */
  level: number;
  onTap: (action?: Action) => void;
}

function Card({ card, item: { value, action }, size, level, onTap }: CardProps) {
  const pan = usePanGesture(onlyIf(level === 0, card.drag));
  const tap = useTapGesture(tapOf(() => onTap(action)));
  const gesture = useExclusiveGestures(pan, tap);
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <Animated.View
        pointerEvents={level < 0 ? 'none' : 'auto'}
        style={[styles.card, size, card.look]}
      >
        <TesselImageComponent value={value?.primaryImage} {...size} resizeMode="contain" />
        <View style={[StyleSheet.absoluteFill, styles.texts]}>
          {value?.componentTitle ? (
            <TesselRichTextView
              richTextValue={value.componentTitle}
              variant={TypographyVariant.Heading5}
              weight={FontWeight.Bold}
              style={styles.title}
            />
          ) : null}
          <TesselImageComponent value={value?.bannerImage} />
        </View>
      </Animated.View>
    </GestureDetector>
  );
}

// Written out in the hooks' own calls, these functions would be compiled for an engine that isn't used.
const onlyIf = (enabled: boolean, drag: StackCard['drag']) => ({ ...drag, enabled });
const tapOf = (onActivate: () => void) => ({
  maxDistance: 10,
  disableReanimated: true,
  onActivate,
});

const styles = StyleSheet.create({
  card: { position: 'absolute', top: 0 },
  texts: { flexDirection: 'row', alignItems: 'center' },
  title: { flexShrink: 1, textAlign: 'center' },
});
