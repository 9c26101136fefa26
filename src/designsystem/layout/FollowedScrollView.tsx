import { createContext, use } from 'react';
import { Animated, type ScrollViewProps } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

/** Follows the offset of the `FollowedScrollView` inside. On phones, native code updates it. */
export const ScrollOffsetContext = createContext<Animated.Value | undefined>(undefined);

/**
 * Reports its offset to `ScrollOffsetContext`. It is meant for lists that create their scroll view
 * themselves, but let the caller choose the component.
 */
export function FollowedScrollView({ onScroll, ...props }: ScrollViewProps) {
  const y = use(ScrollOffsetContext);
  const follow = Animated.event([{ nativeEvent: { contentOffset: { y: y ?? unusedOffset } } }], {
    useNativeDriver: nativeDriver,
    listener: onScroll,
  });
  return <Animated.ScrollView {...props} onScroll={follow} />;
}

const unusedOffset = new Animated.Value(0);
