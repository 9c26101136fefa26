import type { Config, DotLottie, DotLottieReact } from '@lottiefiles/dotlottie-react';
import { Asset } from 'expo-asset';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import type { LottieSource } from '@/platform/assets/lottieAssets';
import { useLottieHandle, type Frames } from './lottieHandle';
import type { LottieViewProps } from './LottieView';
import { StillAnimation } from './StillAnimation';

/**
 * What loops tells that something goes on, and its still form does too: only a longer wait is worth
 * the player, which would itself hold up the page that is waited for.
 */
const SHORT_WAIT = 500;

/** Plays an animation that ships with the app. The player is fetched with the first of them. */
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
    const timer = setTimeout(load, playsAtOnce ? 0 : SHORT_WAIT);
    return () => {
      isShown = false;
      clearTimeout(timer);
    };
  }, [playsAtOnce]);

  useEffect(() => {
    // The animation drops its listeners when the player leaves the screen.
    animation?.addEventListener('complete', () => finish());
    animation?.addEventListener('loadError', () => giveUp());
    animation?.addEventListener('load', () => begin());
    if (animation?.isLoaded) {
      begin();
    }
  }, [animation]);

  if (!Player) {
    // A player that is at hand comes right after the page around it: a ring would only flash up.
    const isNext = playsAtOnce && loadedPlayer !== undefined;
    return <StillAnimation loop={loop && !isNext} style={box} />;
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

/** A file's address, or the document itself: as it is, since the player reloads a changed one. */
function playable(source: LottieSource): Pick<Config, 'data' | 'src'> {
  return typeof source === 'object' && 'layers' in source
    ? { data: source as object as Record<string, unknown> }
    : { src: Asset.fromModule(source as number).uri };
}

/** Whether there is an end to come: the player can't play a single frame, and fails on it. */
function play(animation: DotLottie, [from = 0, to = Infinity]: Frames): boolean {
  const [start = 0, end = 0] = [from, to].map((frame) => Math.min(frame, animation.totalFrames));
  if (start === end) {
    animation.pause();
    animation.setFrame(end);
    return false;
  }
  animation.setMode(end < start ? 'reverse' : 'forward');
  animation.setSegment(Math.min(start, end), Math.max(start, end));
  // Else it would go on from the frame on screen.
  animation.setFrame(start);
  animation.play();
  return true;
}

type Player = typeof DotLottieReact;

let loading: Promise<Player> | undefined;
let loadedPlayer: Player | undefined;

/** The browser's animation player. After a failure the next animation tries anew. */
function loadPlayer(): Promise<Player> {
  loading ??= fetchPlayer().catch((error: unknown) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

async function fetchPlayer(): Promise<Player> {
  const [{ DotLottieReact, setWasmUrl }, program] = await Promise.all([
    import('@lottiefiles/dotlottie-react'),
    fetchProgram(),
  ]);
  // Left to fetch its program itself, the player turns to hosts of its own when that fails.
  setWasmUrl(URL.createObjectURL(program));
  loadedPlayer = DotLottieReact;
  return DotLottieReact;
}

async function fetchProgram(): Promise<Blob> {
  const asset = Asset.fromModule(require('@lottiefiles/dotlottie-web/dist/dotlottie-player.wasm'));
  const response = await fetch(asset.uri);
  if (!response.ok) {
    throw new Error(`The animation player answers ${response.status}`);
  }
  return new Blob([await response.arrayBuffer()], { type: 'application/wasm' });
}
