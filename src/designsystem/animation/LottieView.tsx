import Player from 'lottie-react-native';
import { useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { LottieSource } from '@/platform/assets/lottieAssets';
import { StillAnimation } from './StillAnimation';

export interface LottieViewProps {
  source: LottieSource;
  /** Plays over and over, and never finishes. */
  loop?: boolean;
  /** Worth its while from the first moment, though it only tells that something goes on. */
  isLongWait?: boolean;
  autoPlay?: boolean;
  width?: number;
  height?: number;
  /** Fills the box, and loses what stands over its edges. By default all of it is seen. */
  resizeMode?: 'cover' | 'contain';
  style?: StyleProp<ViewStyle>;
  /** Also called when the animation can't be played, so that nobody waits for its end. */
  onAnimationFinish?: () => void;
}

/** Plays an animation that ships with the app. */
export function LottieView({
  source,
  loop = false,
  autoPlay = false,
  width,
  height,
  resizeMode,
  style,
  onAnimationFinish,
}: LottieViewProps) {
  const [hasFailed, setHasFailed] = useState(false);
  const box = [{ width, height }, style];
  if (hasFailed) {
    return <StillAnimation loop={loop} style={box} />;
  }
  return (
    <Player
      source={source}
      loop={loop}
      autoPlay={autoPlay}
      resizeMode={resizeMode}
      style={box}
      onAnimationFinish={(isCancelled) => !isCancelled && onAnimationFinish?.()}
      onAnimationFailure={() => {
        setHasFailed(true);
        if (!loop) {
          onAnimationFinish?.();
        }
      }}
    />
  );
}
