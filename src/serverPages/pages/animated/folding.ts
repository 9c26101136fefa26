import { Animated } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { between, type Way } from './scrolling';

/** In milliseconds. */
const FOLDING = 200;

/**
 * Moves a header that gives way to the list below it: with the scrolling, and while somebody searches
 * altogether, however far the list is scrolled.
 */
export function createFolding() {
  const scrollY = new Animated.Value(0);
  /** 1 while a search has the page. */
  const folding = new Animated.Value(0);
  const unfolded = between(folding, [0, 1], [1, 0]);
  return {
    scrollY,
    folding,
    unfolded,
    /** A value that changes along part of the way down; a search brings it to `folded`. */
    follow: (way: Way, values: Way, folded: number) =>
      Animated.add(
        Animated.multiply(between(scrollY, way, values), unfolded),
        Animated.multiply(folding, folded),
      ),
    fold: (toValue: 0 | 1) =>
      Animated.timing(folding, {
        toValue,
        duration: FOLDING,
        useNativeDriver: nativeDriver,
      }).start(),
  };
}
