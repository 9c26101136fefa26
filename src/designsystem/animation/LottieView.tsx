import Player from 'lottie-react-native';
import { useRef, useState, type Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { LottieSource } from '@/platform/assets/lottieAssets';
import { AnimationPlaceholder } from './AnimationPlaceholder';
import { useLottieHandle, type Frames, type LottieHandle } from './lottieHandle';

export interface LottieViewProps {
  ref?: Ref<LottieHandle>;
  source: LottieSource;
  /** 1 plays the animation at its normal speed. */
  speed?: number;
  /** Repeats the animation until the view is removed. `onAnimationFinish` is never called. */
  loop?: boolean;
  /**
   * Browsers start a looping animation as a plain spinner, since most waits are short. With this
   * they load the animation at once.
   */
  isLongWait?: boolean;
  autoPlay?: boolean;
  width?: number;
  height?: number;
  /** "cover" fills the box and crops the animation. By default all of the animation is visible. */
  resizeMode?: 'cover' | 'contain';
  style?: StyleProp<ViewStyle>;
  /** Also called if the animation can't be played, so that callers don't wait for ever. */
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
    return <AnimationPlaceholder loop={loop} style={box} />;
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
        // If animations are turned off on an Android phone, even a looping one reports its end.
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
    // Without this, an iPhone continues from the frame on screen if that frame is in the range.
    player?.reset();
  }
  player?.play(...(to === undefined ? [] : [Math.round(from), Math.round(to)]));
}
