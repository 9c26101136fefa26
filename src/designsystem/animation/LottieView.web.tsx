import type { Config, DotLottie, DotLottieReact } from '@lottiefiles/dotlottie-react';
import { Asset } from 'expo-asset';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import type { LottieSource } from '@/platform/assets/lottieAssets';
import { AnimationPlaceholder } from './AnimationPlaceholder';
import { useLottieHandle, type Frames } from './lottieHandle';
import type { LottieViewProps } from './LottieView';

/**
 * Looping animations only show that something is in progress, and their placeholder does so too.
 * Loading the player for a short wait would delay the very page that the user is waiting for.
 */
const LOOP_DELAY = 500;

/** Plays an animation that ships with the app. The player is downloaded for the first animation. */
export function LottieView({
  ref,
  source,
  speed,
  loop = false,
  isLongWait = false,
  autoPlay = false,
  width,
  height,
  resizeMode = 'contain',
  style,
  onAnimationFinish,
}: LottieViewProps) {
  const playsAtOnce = !loop || isLongWait;
  const [Player, setPlayer] = useState<Player>();
  const [animation, setAnimation] = useState<DotLottie | null>(null);
  const box = [{ width, height }, style];

  const playWanted = useLottieHandle(ref, (frames) => {
    if (animation?.isLoaded && !play(animation, frames)) {
      onAnimationFinish?.();
    }
  });
  const begin = useEffectEvent(playWanted);
  const finish = useEffectEvent(() => onAnimationFinish?.());
  const giveUp = useEffectEvent(() => {
    setPlayer(undefined);
    if (!loop) {
      onAnimationFinish?.();
    }
  });

  useEffect(() => {
    let isShown = true;
    const load = () =>
      void loadPlayer().then(
        (loaded) => isShown && setPlayer(() => loaded),
        () => isShown && giveUp(),
      );
    const timer = setTimeout(load, playsAtOnce ? 0 : LOOP_DELAY);
    return () => {
      isShown = false;
      clearTimeout(timer);
    };
  }, [playsAtOnce]);

  useEffect(() => {
    // These need no clean-up: the player removes all listeners when it leaves the screen.
    animation?.addEventListener('complete', () => finish());
    animation?.addEventListener('loadError', () => giveUp());
    animation?.addEventListener('load', () => begin());
    if (animation?.isLoaded) {
      begin();
    }
  }, [animation]);

  if (!Player) {
    // A player that is already loaded appears right after the page, so a spinner would only flash.
    const comesAtOnce = playsAtOnce && loadedPlayer !== undefined;
    return <AnimationPlaceholder loop={loop && !comesAtOnce} style={box} />;
  }
  return (
    <View style={box}>
      <Player
        {...playable(source)}
        speed={speed}
        loop={loop}
        autoplay={autoPlay}
        layout={{ fit: resizeMode }}
        dotLottieRefCallback={setAnimation}
      />
    </View>
  );
}

/**
 * The address of the animation's file, or the animation itself. The object must not be copied: the
 * player loads the animation again when it gets a different object.
 */
function playable(source: LottieSource): Pick<Config, 'data' | 'src'> {
  return typeof source === 'object' && 'layers' in source
    ? { data: source as object as Record<string, unknown> }
    : { src: Asset.fromModule(source as number).uri };
}

/**
 * Plays the frames, and returns whether the player will report the end. The player fails on a range
 * of one frame, so that frame is shown without playing, and no end is reported.
 */
function play(animation: DotLottie, [from = 0, to = Infinity]: Frames): boolean {
  const [start = 0, end = 0] = [from, to].map((frame) => Math.min(frame, animation.totalFrames));
  if (start === end) {
    animation.pause();
    animation.setFrame(end);
    return false;
  }
  animation.setMode(end < start ? 'reverse' : 'forward');
  animation.setSegment(Math.min(start, end), Math.max(start, end));
  // Without this, the player would continue from the frame on screen.
  animation.setFrame(start);
  animation.play();
  return true;
}

type Player = typeof DotLottieReact;

let loading: Promise<Player> | undefined;
let loadedPlayer: Player | undefined;

/** Loads the animation player once. After a failure, the next animation tries again. */
function loadPlayer(): Promise<Player> {
  loading ??= fetchPlayer().catch((error: unknown) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

async function fetchPlayer(): Promise<Player> {
  const [{ DotLottieReact, setWasmUrl }, wasm] = await Promise.all([
    import('@lottiefiles/dotlottie-react'),
    fetchWasm(),
  ]);
  // If the player fetched its WebAssembly file itself, it would ask public hosts after a failure.
  setWasmUrl(URL.createObjectURL(wasm));
  loadedPlayer = DotLottieReact;
  return DotLottieReact;
}

async function fetchWasm(): Promise<Blob> {
  const asset = Asset.fromModule(require('@lottiefiles/dotlottie-web/dist/dotlottie-player.wasm'));
  const response = await fetch(asset.uri);
  if (!response.ok) {
    throw new Error(`The animation player answers ${response.status}`);
  }
  return new Blob([await response.arrayBuffer()], { type: 'application/wasm' });
}
