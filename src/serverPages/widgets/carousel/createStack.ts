import { Animated, type ViewStyle } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { sidewaysDrag } from '@/designsystem/pager/sidewaysDrag';
import { windowWidth } from '@/platform/system/windowSize';
import type { Side } from './Deck';
import { cardLook, cardsBelow, flightAfter, type Release } from './stackRules';

export interface StackCard {
  /** The number of the card. The first card is 0, and the numbers go on without end. */
  place: number;
  look: Animated.WithAnimatedValue<ViewStyle>;
  /** The settings of the gesture that moves the card. */
  drag: ReturnType<typeof dragOf>;
  shift: Animated.Value;
  /** The card adds this to the depth of the cards below it: 1 at rest, 0 once it has flown off. */
  cover: Animated.AnimatedInterpolation<number>;
}

/** Moves the cards of an endless deck, which shows `count` items again and again. */
export function createStack(count: number) {
  /** The cards that are still flying off come first, and then the others from top to bottom. */
  let deck = { cards: [] as readonly StackCard[], top: 0 };
  const listeners = new Set<() => void>();
  const touches = createTouchFilter();
  while (deck.cards.length <= cardsBelow(count)) {
    deck = { ...deck, cards: [...deck.cards, nextCard(deck.cards)] };
  }

  function change(next: Partial<typeof deck>): void {
    deck = { ...deck, ...next };
    listeners.forEach((listener) => listener());
  }

  function nextCard(above: readonly StackCard[]): StackCard {
    const place = (above.at(-1)?.place ?? -1) + 1;
    const shift = new Animated.Value(0);
    const cover = shift.interpolate({
      inputRange: [-windowWidth, 0, windowWidth],
      outputRange: [0, 1, 0],
    });
    // A card's style never changes. Throwing a card only changes animated values in the style.
    const depth = above.reduce(
      (sum, card) => Animated.add(sum, card.cover),
      Animated.add(cover, -1),
    );
    const drag = dragOf(shift, {
      onStart: touches.startDrag,
      onRelease: (release) => {
        touches.endDrag();
        const side = flightAfter(release);
        if (side) {
          throwCard(place, side);
        } else if (place === deck.top) {
          returnCard(shift);
        }
      },
    });
    return { place, shift, cover, drag, look: cardLook(shift, depth, count) };
  }

  /** Each card can only be thrown once, so each throw moves the deck by one card. */
  function throwCard(place: number, side: Side): void {
    const card = deck.cards.find((one) => one.place === place);
    if (!card || place !== deck.top) {
      return;
    }
    change({ top: place + 1, cards: [...deck.cards, nextCard(deck.cards)] });
    Animated.timing(card.shift, {
      toValue: side * windowWidth,
      duration: 300,
      easing: slowingDown,
      useNativeDriver: nativeDriver,
    }).start(() => change({ cards: deck.cards.filter((one) => one !== card) }));
  }

  return {
    read: () => deck,
    follow: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    throwTop: (side: Side) => throwCard(deck.top, side),
    tap: touches.tap,
    stop: touches.stop,
  };
}

const slowingDown = (part: number) => part * (2 - part);

/** A finger may lose contact for this many milliseconds during a drag. */
const CONTACT_LOSS = 10;

function createTouchFilter() {
  let isDragged = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const soon = (run: () => void) => {
    clearTimeout(timer);
    timer = setTimeout(run, CONTACT_LOSS);
  };
  return {
    startDrag: () => {
      isDragged = true;
      clearTimeout(timer);
    },
    endDrag: () =>
      soon(() => {
        isDragged = false;
      }),
    /** Runs the action of a tap, unless the tap turns out to be a part of a drag. */
    tap: (run: () => void) => {
      if (!isDragged) {
        soon(run);
      }
    },
    stop: () => clearTimeout(timer),
  };
}

function returnCard(shift: Animated.Value): void {
  Animated.timing(shift, { toValue: 0, duration: 500, useNativeDriver: nativeDriver }).start();
}

interface DragEnds {
  onStart: () => void;
  onRelease: (release: Release) => void;
}

function dragOf(shift: Animated.Value, { onStart, onRelease }: DragEnds) {
  let start = 0;
  return {
    ...sidewaysDrag(shift),
    onBegin: ({ absoluteX }: { absoluteX: number }) => {
      start = absoluteX;
    },
    onActivate: onStart,
    // The distance that the finger moved before the card started to follow counts as well.
    onDeactivate: ({ absoluteX, velocityX }: { absoluteX: number; velocityX: number }) =>
      onRelease({ distance: absoluteX - start, speed: velocityX }),
  };
}
