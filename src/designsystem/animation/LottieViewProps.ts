import type { StyleProp, ViewStyle } from 'react-native';
import type { LottieSource } from '@/platform/assets/lottieAssets';

export interface LottieViewProps {
  source: LottieSource;
  /** Plays over and over, and never finishes. */
  loop?: boolean;
  autoPlay?: boolean;
  width?: number;
  height?: number;
  style?: StyleProp<ViewStyle>;
  /** Also called when the animation can't be played, so that nobody waits for its end. */
  onAnimationFinish?: () => void;
}
