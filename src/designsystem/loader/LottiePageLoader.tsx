import { useEffect, useEffectEvent, useState, type PropsWithChildren } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import {
  LottieLoaderSource,
  selectLottieLoader,
  type LottieLoaderState,
} from '@/platform/ui/UiContextSlice';
import { nativeDriver } from '../animation/nativeDriver';
import { WeakConnectionWidget } from '../feedback/WeakConnectionWidget';
import { LoaderView } from './LoaderView';

/** The kinds for those who draw a loader themselves, such as the foot of a list. */
export const LOADER_TYPES = LottieLoaderSource;

/** Covers the screen with the loader that the app has raised, or draws one of a kind of its own. */
export function LottiePageLoader({ type }: { type?: LottieLoaderSource }) {
  const kind = loaderKind(type, useSelector(selectLottieLoader));
  const { isFading, endFade } = useSimBindingFade(kind);

  return (
    <>
      {kind && (
        <LoaderView kind={kind}>
          <WeakConnectionWidget containerStyle={styles.weakConnection} />
        </LoaderView>
      )}
      {isFading && (
        <FadingOut onEnd={endFade}>
          {/* Without the strip, which reports each time it is drawn. */}
          <LoaderView kind={LottieLoaderSource.SIMBinding} />
        </FadingOut>
      )}
    </>
  );
}

/** The kind to draw, if any: the caller's own, else the one that the app has raised. */
export function loaderKind(
  type: LottieLoaderSource | undefined,
  raised: LottieLoaderState | undefined,
): LottieLoaderSource | undefined {
  return (
    type ?? raised?.source ?? (raised?.isEntryLoader ? LottieLoaderSource.PAGE_LOADER : undefined)
  );
}

/** The texts of the SIM binding would vanish with a jerk when the first page loads after it. */
function useSimBindingFade(kind: LottieLoaderSource | undefined) {
  const [lastKind, setLastKind] = useState(kind);
  const [isFading, setFading] = useState(false);
  if (kind !== lastKind) {
    setLastKind(kind);
    setFading(
      lastKind === LottieLoaderSource.SIMBinding && kind === LottieLoaderSource.PAGE_LOADER,
    );
  }
  return { isFading, endFade: () => setFading(false) };
}

/** Lays its children over their place and lets them fade away. */
function FadingOut({ onEnd, children }: PropsWithChildren<{ onEnd: () => void }>) {
  const [opacity] = useState(() => new Animated.Value(1));
  const ended = useEffectEvent(onEnd);

  useEffect(() => {
    const fade = {
      toValue: 0,
      duration: 300,
      easing: Easing.poly(2),
      useNativeDriver: nativeDriver,
    };
    Animated.timing(opacity, fade).start(({ finished }) => finished && ended());
    return () => opacity.stopAnimation();
  }, [opacity]);

  return (
    <Animated.View aria-hidden pointerEvents="none" style={[StyleSheet.absoluteFill, { opacity }]}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  weakConnection: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    width: 'auto',
    marginTop: 16,
    marginHorizontal: -24,
  },
});
