import { Animated, type ViewProps } from 'react-native';

/** A number that `Animated` changes, or one that is interpolated from such numbers. */
type AnimatedNumber = Animated.Value | Animated.AnimatedInterpolation<number>;

export interface MovingViewProps extends Omit<ViewProps, 'ref'> {
  opacity?: AnimatedNumber;
  /** How far the view is moved down. */
  shift?: AnimatedNumber;
}

/** A view that moves and fades without a new render or layout at each step. */
export const MovingView = ({ opacity, shift, style, ...view }: MovingViewProps) => (
  <Animated.View
    {...view}
    style={[style, { opacity, transform: shift && [{ translateY: shift }] }]}
  />
);
