import { Animated } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { between } from '@/pages/animated/scrolling';

/** So far the list is scrolled until the search has reached the top of the page. */
const RISE = 200;

/**
 * Moves a search and the header above it: both follow the list, and while somebody types the header
 * is gone and the search is at the top.
 */
export function createSearchMotion(headerHeight: number, gap: number) {
  const scrollY = new Animated.Value(0);
  const isFocused = new Animated.Value(0);
  const headerVisibility = between(isFocused, [0, 1], [1, 0]);
  const top = -(headerHeight + gap);
  const shiftByScroll = between(scrollY, [0, RISE], [0, top]);

  const lead = (toValue: 0 | 1) => () =>
    Animated.timing(isFocused, { toValue, duration: 200, useNativeDriver: nativeDriver }).start();
  return {
    /** How far the list is scrolled. */
    scrollY,
    /** 1 while somebody types. */
    isFocused,
    headerVisibility,
    headerShift: between(scrollY, [0, headerHeight], [0, -headerHeight]),
    searchShift: Animated.add(
      Animated.multiply(shiftByScroll, headerVisibility),
      Animated.multiply(isFocused, top),
    ),
    onSearchFocus: lead(1),
    onSearchBlur: lead(0),
  };
}
