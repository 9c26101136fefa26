import { Animated, type ViewStyle } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { sidewaysDrag } from '@/designsystem/pager/sidewaysDrag';
import { windowWidth } from '@/platform/system/windowSize';
import type { Side } from './Deck';
import { cardLook, cardsBelow, flightAfter, type Release } from './stackRules';

export interface StackCard {
  /** Counted on without end from the first card. */
  place: number;
  look: Animated.WithAnimatedValue<ViewStyle>;
  /** Of the gesture that moves the card. */
  drag: ReturnType<typeof dragOf>;
  shift: Animated.Value;
  /** How far it keeps the cards below from the top: 1 at rest, 0 where it has flown off. */
  cover: Animated.AnimatedInterpolation<number>;
}

/** Moves the cards of an endless deck that shows a number of items. */
export function createStack(count: number) {
  /** From the top down, after those that still fly off. */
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
    // A card keeps its look for life: what changes at a throw are values, never the views' styles.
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

  /** A card is thrown once, so each throw moves the deck by one. */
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

/** A finger that loses touch for so long is still dragging. */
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
    /** Runs what a tap asks for, unless the tap is a piece of a drag. */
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
    // What the finger had moved before the card followed counts as well.
    onDeactivate: ({ absoluteX, velocityX }: { absoluteX: number; velocityX: number }) =>
      onRelease({ distance: absoluteX - start, speed: velocityX }),
  };
}
