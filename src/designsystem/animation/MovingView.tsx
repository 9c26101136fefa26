import { Animated, type ViewProps } from 'react-native';

/** A value that `Animated` moves, or one that follows from such values. */
type Moving = Animated.Value | Animated.AnimatedInterpolation<number>;

export interface MovingViewProps extends Omit<ViewProps, 'ref'> {
  opacity?: Moving;
  /** How far down it stands from its place. */
  shift?: Moving;
}

/** A view that moves and fades without being drawn or laid out again. */
export const MovingView = ({ opacity, shift, style, ...view }: MovingViewProps) => (
  <Animated.View
    {...view}
    style={[style, { opacity, transform: shift && [{ translateY: shift }] }]}
  />
);
