import { Animated, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

export type PageScroll = ReturnType<typeof createPageScroll>;

/** The scrolling of a page: views follow `scrollY` by their styles, and all others by listening. */
export function createPageScroll() {
  /** How far the page is scrolled down. It moves views without drawing them again. */
  const scrollY = new Animated.Value(0);
  const scroll = createListeners<ScrollEvent>();
  const beginDrag = createListeners<void>();
  return {
    scrollY,
    /** For an animated list or scroll view: a phone moves `scrollY` before the app's code hears. */
    triggerScrollListeners: Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
      useNativeDriver: nativeDriver,
      listener: scroll.trigger,
    }),
    addScrollListener: scroll.add,
    /** Hears when the user begins to move the page. */
    addScrollBeginDragListener: beginDrag.add,
    triggerScrollBeginDragListeners: () => beginDrag.trigger(),
  };
}

function createListeners<Event>() {
  const listeners = new Set<{ listener: (event: Event) => void }>();
  return {
    add: (listener: (event: Event) => void): { remove: () => void } => {
      const entry = { listener };
      listeners.add(entry);
      return { remove: () => void listeners.delete(entry) };
    },
    trigger: (event: Event): void => listeners.forEach(({ listener }) => listener(event)),
  };
}

export type Way = [number, number];

/** A value that changes along part of the way down, and stays at its ends. */
export const between = (scrollY: Animated.Value, way: Way, values: Way) =>
  scrollY.interpolate({ inputRange: way, outputRange: values, extrapolate: 'clamp' });
