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

/** The kinds of loaders, for views that draw one themselves, such as the end of a list. */
export const LOADER_TYPES = LottieLoaderSource;

/**
 * Draws a loader of the given type. Without one, it shows the loader in the app's state, if any.
 */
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
          {/* A second `WeakConnectionWidget` would report once more that it is shown. */}
          <LoaderView kind={LottieLoaderSource.SIMBinding} />
        </FadingOut>
      )}
    </>
  );
}

/** The kind of loader to draw, if any. The caller's type takes precedence over the app's state. */
export function loaderKind(
  type: LottieLoaderSource | undefined,
  appLoader: LottieLoaderState | undefined,
): LottieLoaderSource | undefined {
  return (
    type ??
    appLoader?.source ??
    (appLoader?.isEntryLoader ? LottieLoaderSource.PAGE_LOADER : undefined)
  );
}

/** Without a fade, the texts of the SIM binding loader would disappear abruptly. */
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

/** Draws its children over the parent and fades them out. */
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
