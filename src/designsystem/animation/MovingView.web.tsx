import { useLayoutEffect, useRef, type ComponentRef } from 'react';
import { Animated, View } from 'react-native';
import type { MovingViewProps } from './MovingView';

/** In a browser `Animated` draws its views again at each step. This one sets the element's style. */
export function MovingView({ opacity, shift, ...props }: MovingViewProps) {
  const view = useRef<ComponentRef<typeof View>>(null);

  useLayoutEffect(() => {
    // In a browser a view is its element.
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

/** Values that follow from others tell no listeners, but an animation can lead to them. */
function follow(
  moving: NonNullable<MovingViewProps['opacity']>,
  apply: (value: number) => void,
): () => void {
  const follower = new Animated.Value(0);
  follower.addListener(({ value }) => apply(value));
  const atOnce = { duration: 0, isInteraction: false, useNativeDriver: false };
  Animated.timing(follower, { toValue: moving, ...atOnce }).start();
  return () => {
    follower.stopAnimation();
    follower.removeAllListeners();
  };
}
