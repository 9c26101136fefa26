import { Animated } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { between, type NumberRange } from './scrolling';

const FOLDING_MS = 200;

/**
 * Animates a header that folds away as the list below it is scrolled down. During a search, the
 * header is folded completely, wherever the list is.
 */
export function createFolding() {
  const scrollY = new Animated.Value(0);
  /** 1 during a search, 0 otherwise, and between them while the header folds or unfolds. */
  const folding = new Animated.Value(0);
  const unfolded = between(folding, [0, 1], [1, 0]);
  return {
    scrollY,
    folding,
    unfolded,
    /**
     * Returns an animated value that goes through `values` while the list is scrolled through
     * `offsets`. During a search, the value is `folded`.
     */
    follow: (offsets: NumberRange, values: NumberRange, folded: number) =>
      Animated.add(
        Animated.multiply(between(scrollY, offsets, values), unfolded),
        Animated.multiply(folding, folded),
      ),
    fold: (toValue: 0 | 1) =>
      Animated.timing(folding, {
        toValue,
        duration: FOLDING_MS,
        useNativeDriver: nativeDriver,
      }).start(),
  };
}
