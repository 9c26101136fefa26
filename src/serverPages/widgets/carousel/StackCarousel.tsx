/*
 * Shows the items that have a picture as a pile of cards. A stack object outside React's state
 * holds the cards and the number of the top one, and the component subscribes to it and draws
 * again when it changes. Drags, taps and throws go to that object, not to local state, and the new
 * order comes back through the subscription.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { number } from '@/designsystem/styles/styleReaders';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { CarouselItem } from '@/network/wire/carousel';
import { windowWidth } from '@/platform/system/windowSize';
import { heightAt } from '../pictureSizes';
import { placeName, TappablePicture } from '../TappablePicture';
import { createStack, type StackCard } from './createStack';
import { Deck, DeckCard } from './Deck';

interface Props {
  items: readonly CarouselItem[];
  /** The margins as the server sends them, which means that they aren't scaled yet. */
  marginLeft?: number;
  marginRight?: number;
}

/** Cards on top of each other. A card that the user throws off comes back at the bottom. */
export function StackCarousel({ items, marginLeft, marginRight }: Props) {
  // A card without a picture would be invisible, so nobody could throw it off.
  const shown = items.filter(({ value }) => value?.primaryImage);
  // The window width is in real points, so the margins have to be scaled before they are
  // subtracted from it.
  const margins = scaled(marginLeft) + scaled(marginRight);
  return shown.length > 0 ? (
    <Stack key={shown.length} items={shown} width={windowWidth - margins} />
  ) : null;
}

/**
 * A margin that is missing or can't be read as a number counts as 0.
 */
const scaled = (margin?: number) => tesselDimension.normalizeHorizontal(number(margin) ?? 0);

interface StackProps {
  items: readonly CarouselItem[];
  width: number;
}

function Stack({ items, width }: StackProps) {
  // The stack is built once, for a fixed number of cards. The parent uses that number as the key,
  // so a different count mounts a new `Stack` instead of leaving this one with a wrong size.
  const [stack] = useState(() => createStack(items.length));
  // React compares the results of `read` by identity, so it has to return the same object until
  // something changes, or rendering would loop.
  const { cards, top } = useSyncExternalStore(stack.follow, stack.read);
  // `stop` is returned as the cleanup, not called here, so it runs when the component goes away.
  useEffect(() => stack.stop, [stack]);
  // The deck takes the largest of these heights. The parent renders no stack for an empty list, so
  // there is always at least one.
  const heightOf = ({ value }: CarouselItem) => heightAt(width, value?.primaryImage);

  return (
    <Deck
      top={top}
      throwTop={stack.throwTop}
      style={{ width, height: Math.max(...items.map(heightOf)) }}
    >
      {cards.toReversed().map((card) => {
        // Places can run past the number of items. With 5 items and the top at 4, place 7 shows
        // item 2 at depth 3. The place is also the key, so two cards of one item would stay
        // distinct.
        const page = card.place % items.length;
        const item = items[page] ?? {};
        return (
          <Card
            key={card.place}
            stack={stack}
            card={card}
            depth={card.place - top}
            item={item}
            place={placeName(page, items.length)}
            size={{ width, height: heightOf(item) }}
          />
        );
      })}
    </Deck>
  );
}

interface CardProps {
  stack: ReturnType<typeof createStack>;
  card: StackCard;
  /**
   * 0 is the top card, and larger numbers lie further down.
   */
  depth: number;
  item: CarouselItem;
  /** The position of the item, such as "2 of 5". */
  place: string;
  size: { width: number; height: number };
}

function Card({ stack, card, depth, item: { value, action }, place, size }: CardProps) {
  const title = value?.componentTitle;
  // The hook has to run for every card, so the cards below the top get a disabled gesture instead
  // of none.
  const pan = usePanGesture(onlyIf(depth === 0, card.drag));
  return (
    <GestureDetector gesture={pan}>
      <DeckCard depth={depth} throwTop={stack.throwTop} style={card.look}>
        <TappablePicture
          {...size}
          image={value?.primaryImage}
          resizeMode="contain"
          action={action}
          title={title?.text}
          place={place}
          onTap={stack.tap}
        >
          <View style={[styles.texts, size]}>
            {title ? (
              <View style={styles.title}>
                <TesselRichTextView
                  richTextValue={{ ...title, style: { textAlign: 'center', ...title.style } }}
                  variant={TypographyVariant.Heading5}
                  weight={FontWeight.Bold}
                  numberOfLines={3}
                  style={styles.titleText}
                />
              </View>
            ) : null}
            <TesselImageComponent value={value?.bannerImage} />
          </View>
        </TappablePicture>
      </DeckCard>
    </GestureDetector>
  );
}

// If this object were written inside the call of `usePanGesture`, its functions would be compiled
// for Reanimated, which isn't used here.
const onlyIf = (enabled: boolean, drag: StackCard['drag']) => ({ ...drag, enabled });

/**
 * `texts` gets the size of the picture from its card. The title takes the room that the banner
 * image leaves in the row.
 */
const styles = StyleSheet.create({
  // The texts lie over the picture.
  texts: { position: 'absolute', zIndex: 1, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  titleText: { flexGrow: 1, flexShrink: 1 },
});
