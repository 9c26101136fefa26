/*
 * Builds the gallery's entries for the page loaders. Some entries draw a loader in a box, with its
 * type passed directly. The others draw a button that raises records in the app's state, one after
 * the other, and dismisses the loader after the last one.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import {
  dismissLottieLoader,
  triggerLottieLoader,
  type LottieLoaderState,
} from '@/platform/ui/UiContextSlice';
import { TesselButton } from '../button/TesselButton';
import { LOADER_TYPES, LottiePageLoader } from './LottiePageLoader';

const STEP = 2000;

/** Shows the loaders one after the other, over the whole screen. */
function ShowButton({ records }: { records: readonly LottieLoaderState[] }) {
  // `step` is the index of the raised record, and undefined until the first press. With two
  // records, the first is raised at 0 ms, the second at 2000 ms, and the dismissal follows at 4000
  // ms.
  const dispatch = useDispatch();
  const [step, setStep] = useState<number>();

  useEffect(() => {
    if (step === undefined) {
      return undefined;
    }
    // Past the last record this is undefined, which dismisses the loader and sets no timer.
    // Clearing an undefined timer does nothing.
    const record = records[step];
    dispatch(record ? triggerLottieLoader(record) : dismissLottieLoader());
    const timer = record && setTimeout(() => setStep(step + 1), STEP);
    return () => clearTimeout(timer);
  }, [dispatch, records, step]);

  return (
    <TesselButton
      value={{ title: 'Show it', buttonViewType: 'OUTLINE' }}
      onClick={() => setStep(0)}
    />
  );
}

function onScreen(name: string, ...records: LottieLoaderState[]): GalleryEntry {
  return {
    name,
    record: records.length === 1 ? records[0] : records,
    // Each draw passes the same array. A new one would run the effect again and restart the timer
    // of the current step.
    draw: () => <ShowButton records={records} />,
  };
}

export const gallery: GalleryEntry[] = [
  ...Object.entries(LOADER_TYPES).map(([name, type]) => ({
    name,
    draw: () => (
      <View style={styles.screen}>
        <LottiePageLoader type={type} />
      </View>
    ),
  })),
  onScreen('Entry', { isEntryLoader: true }),
  onScreen('Above the bottom tabs', { source: 'loader', displayBottomTab: true }),
  onScreen('Page after SIM binding', { source: 'SIMBinding' }, { source: 'loader' }),
];

const styles = StyleSheet.create({
  screen: { height: 420, marginHorizontal: -16, overflow: 'hidden' },
});
