import Player from 'lottie-react-native';
import { useState } from 'react';
import type { LottieViewProps } from './LottieViewProps';
import { StillAnimation } from './StillAnimation';

/** Plays an animation that ships with the app. */
export function LottieView({
  source,
  loop = false,
  autoPlay = false,
  width,
  height,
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
