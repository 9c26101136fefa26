import Player from 'lottie-react-native';
import { useRef, useState, type Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { LottieSource } from '@/platform/assets/lottieAssets';
import { useLottieHandle, type Frames, type LottieHandle } from './lottieHandle';
import { StillAnimation } from './StillAnimation';

export interface LottieViewProps {
  ref?: Ref<LottieHandle>;
  source: LottieSource;
  /** 1 is the animation's own. */
  speed?: number;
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
  ref,
  source,
  speed,
  loop = false,
  autoPlay = false,
  width,
  height,
  resizeMode,
  style,
  onAnimationFinish,
}: LottieViewProps) {
  const [hasFailed, setHasFailed] = useState(false);
  const player = useRef<Player>(null);
  const playWanted = useLottieHandle(ref, (frames) => play(player.current, frames));
  const box = [{ width, height }, style];
  if (hasFailed) {
    return <StillAnimation loop={loop} style={box} />;
  }
  return (
    <Player
      ref={player}
      source={source}
      speed={speed}
      loop={loop}
      autoPlay={autoPlay}
      resizeMode={resizeMode}
      style={box}
      onAnimationLoaded={playWanted}
      onAnimationFinish={(isCancelled) => {
        // An Android phone whose animations are off ends even what loops.
        if (!isCancelled && !loop) {
          onAnimationFinish?.();
        }
      }}
      onAnimationFailure={() => {
        setHasFailed(true);
        if (!loop) {
          onAnimationFinish?.();
        }
      }}
    />
  );
}

function play(player: Player | null, [from = 0, to]: Frames): void {
  if (from === 0) {
    // An iPhone goes on from the frame on screen when that lies on the way.
    player?.reset();
  }
  player?.play(...(to === undefined ? [] : [Math.round(from), Math.round(to)]));
}
