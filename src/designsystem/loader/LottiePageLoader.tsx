import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { selectLottieLoader } from '@/platform/ui/UiContextSlice';
import { WeakConnectionWidget } from '../feedback/WeakConnectionWidget';
import { FadingOut } from './FadingOut';
import { loaderKind } from './loaderRules';
import { LoaderView } from './LoaderView';
import { LottieLoaderSource } from './LottieLoaderSource';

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
