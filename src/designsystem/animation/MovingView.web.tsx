import { useLayoutEffect, useRef, type ComponentRef } from 'react';
import { Animated, View } from 'react-native';
import type { MovingViewProps } from './MovingView';

/**
 * In a browser, `Animated` renders its views again at each step. This view changes the style of its
 * DOM element instead.
 */
export function MovingView({ opacity, shift, ...props }: MovingViewProps) {
  const view = useRef<ComponentRef<typeof View>>(null);

  useLayoutEffect(() => {
    // In a browser, the ref of a view holds its DOM element.
    const { style } = view.current as unknown as HTMLElement;
    const stops = [
      shift &&
        follow(shift, (value) => {
          style.transform = `translateY(${value}px)`;
        }),
      opacity &&
        follow(opacity, (value) => {
          style.opacity = String(value);
        }),
    ];
    return () => stops.forEach((stop) => stop?.());
  }, [opacity, shift]);

  return <View {...props} ref={view} />;
}

/**
 * Calls `apply` with each new value. An interpolated value doesn't call listeners, but it can be
 * the target of an animation. So a plain value follows it, and that one calls the listener.
 */
function follow(
  animated: NonNullable<MovingViewProps['opacity']>,
  apply: (value: number) => void,
): () => void {
  const follower = new Animated.Value(0);
  follower.addListener(({ value }) => apply(value));
  const atOnce = { duration: 0, isInteraction: false, useNativeDriver: false };
  Animated.timing(follower, { toValue: animated, ...atOnce }).start();
  return () => {
    follower.stopAnimation();
    follower.removeAllListeners();
  };
}
