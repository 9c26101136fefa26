import { Animated, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

export type PageScroll = ReturnType<typeof createPageScroll>;

/**
 * Lets the views of a page follow how it is scrolled. Styles can use the animated value `scrollY`,
 * and other code can add a listener.
 */
export function createPageScroll() {
  /**
   * How far the page is scrolled down. Styles that use this value change without a new rendering.
   */
  const scrollY = new Animated.Value(0);
  const scroll = createListeners<ScrollEvent>();
  const beginDrag = createListeners<void>();
  return {
    scrollY,
    /**
     * The `onScroll` of the page, which must be an animated list or scroll view. A phone changes
     * `scrollY` natively, before the listeners are called.
     */
    triggerScrollListeners: Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
      useNativeDriver: nativeDriver,
      listener: scroll.trigger,
    }),
    addScrollListener: scroll.add,
    /** Adds a listener that is called when the user starts to drag the page. */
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

export type NumberRange = [number, number];

/**
 * Returns an animated value that goes through `values` while `scrollY` goes through `offsets`.
 * Before and after that, it stays at the first or last value.
 */
export const between = (scrollY: Animated.Value, offsets: NumberRange, values: NumberRange) =>
  scrollY.interpolate({ inputRange: offsets, outputRange: values, extrapolate: 'clamp' });
