/*
 * Shows the loader and the shipped animations in the gallery. The names in `LOTTIE_ASSETS` are
 * split by one pattern into animations that loop and animations that end, and each group is drawn
 * as a grid. Each cell keeps its own state, so it can tell when its animation has ended.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { LOTTIE_ASSETS, type LottieSource } from '@/platform/assets/lottieAssets';
import { tesselPalette } from '../tokens/colors';
import { tesselTypoGraphy } from '../tokens/typography';
import { BUTTON_LOADERS, LoadingComponent } from './LoadingComponent';
import { LottieView } from './LottieView';

type Animations = [name: string, source: LottieSource][];

/** Matches the names of the animations that end. All others are meant to loop. */
const endingNames = /^(TXN_(SUCCESS|FAILED|PENDING)|CREDIT|PROGRESS|CBC|BENTO)/;

/**
 * Both lists test the same pattern, one of them negated, so each asset lands in exactly one.
 * `TXN_SUCCESS_LOTTIE` matches by its start and ends, while `ACTION_LOADER_LOTTIE` doesn't match
 * and loops. An ending animation whose name starts differently would loop here until the pattern
 * covers it.
 */
const all: Animations = Object.entries(LOTTIE_ASSETS);
const endless = [
  ...all.filter(([name]) => !endingNames.test(name)),
  ...Object.entries(BUTTON_LOADERS),
];
const ending = all.filter(([name]) => endingNames.test(name));

export const gallery: GalleryEntry[] = [
  { name: 'LoadingComponent', draw: () => <LoadingComponent noNavBarChange /> },
  { name: 'LoadingComponent, which changes the header', draw: () => <LoadingComponent /> },
  { name: 'Animations that go on', draw: () => <Grid animations={endless} loop /> },
  { name: 'Animations that end', draw: () => <Grid animations={ending} /> },
];

function Grid({ animations, loop }: { animations: Animations; loop?: boolean }) {
  // The names serve as keys, so they must be unique within a grid, including those that
  // `BUTTON_LOADERS` adds.
  return (
    <View style={styles.grid}>
      {animations.map(([name, source]) => (
        <Cell key={name} name={name} source={source} loop={loop} />
      ))}
    </View>
  );
}

function Cell({ name, source, loop }: { name: string; source: LottieSource; loop?: boolean }) {
  // Nothing sets this back, so the note stays. It also appears if an ending animation can't be
  // played, because the view reports that as an end too.
  const [hasEnded, setHasEnded] = useState(false);
  return (
    <View style={styles.cell}>
      <LottieView
        source={source}
        loop={loop}
        autoPlay
        width={88}
        height={88}
        onAnimationFinish={() => setHasEnded(true)}
      />
      <Text style={styles.name}>{name.toLowerCase().replaceAll('_', ' ')}</Text>
      {hasEnded ? <Text style={styles.name}>(ended)</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  cell: { width: 92, alignItems: 'center', backgroundColor: tesselPalette.color_gray_200 },
  name: {
    ...tesselTypoGraphy.overline.regular,
    color: tesselPalette.color_gray_700,
    textAlign: 'center',
  },
});
