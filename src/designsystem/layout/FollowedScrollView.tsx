import { createContext, use } from 'react';
import { Animated, type ScrollViewProps } from 'react-native';
import { nativeDriver } from '../animation/nativeDriver';

/** What follows the scroll view inside, on phones without the app's help. */
export const ScrollOffsetContext = createContext<Animated.Value | undefined>(undefined);

/** For a list that makes its own scroll view, but can be told of which kind. */
export function FollowedScrollView({ onScroll, ...props }: ScrollViewProps) {
  const y = use(ScrollOffsetContext);
  const follow = Animated.event([{ nativeEvent: { contentOffset: { y: y ?? anyOffset } } }], {
    useNativeDriver: nativeDriver,
    listener: onScroll,
  });
  return <Animated.ScrollView {...props} onScroll={follow} />;
}

const anyOffset = new Animated.Value(0);
