import { Animated } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { between } from '@/pages/animated/scrolling';

/** In milliseconds. */
const FOLDING = 200;

/**
 * Moves the header above the plans, and the plans with it: both follow the list, and a search folds
 * the header away however far that is scrolled.
 */
export function createHeaderMotion(headerHeight: number) {
  const scrollY = new Animated.Value(0);
  /** 1 while a search has the page. */
  const folding = new Animated.Value(0);
  const unfolded = between(folding, [0, 1], [1, 0]);
  const byScroll = (way: [number, number], values: [number, number], folded: number) =>
    Animated.add(
      Animated.multiply(between(scrollY, way, values), unfolded),
      Animated.multiply(folding, folded),
    );
  return {
    scrollY,
    folding,
    /** Of the header and of all that stands below it. */
    shift: byScroll([0, 200], [0, -headerHeight], -headerHeight),
    headerOpacity: byScroll([0, 150], [1, 0], 0),
    /** Of what stands in the bar in place of the header. */
    barOpacity: byScroll([100, 150], [0, 1], 1),
    fold: (toValue: 0 | 1) =>
      Animated.timing(folding, {
        toValue,
        duration: FOLDING,
        useNativeDriver: nativeDriver,
      }).start(),
  };
}
