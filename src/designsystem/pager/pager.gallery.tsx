/*
 * Shows the pager in two forms: one that stops at its last page, and one that loops, steps by
 * itself and scales its pages.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { Pager, type PageLook } from './Pager';

const numbers = (page: number) => (
  <View style={styles.page}>
    <Text>{page + 1}</Text>
  </View>
);

/**
 * The page in front has its full height and its neighbours 0.8 of it. Halfway through a turn, both
 * are at 0.9.
 */
const tilted: PageLook = (distance) => ({
  transform: [
    {
      scaleY: distance.interpolate({
        inputRange: [-1, 0, 1],
        outputRange: [0.8, 1, 0.8],
        extrapolate: 'clamp',
      }),
    },
  ],
});

export const gallery: GalleryEntry[] = [
  {
    name: 'Pages that end',
    // The page is centred, so (300 - 240) / 2 = 30 points remain on each side for its neighbours.
    draw: () => <Pager count={3} renderPage={numbers} pageWidth={240} width={300} />,
  },
  {
    name: 'Pages without end that step by themselves',
    draw: () => (
      <Pager
        count={2}
        end="LOOP"
        interval={2000}
        renderPage={numbers}
        pageWidth={200}
        width={300}
        look={tilted}
      />
    ),
  },
];

const styles = StyleSheet.create({
  page: {
    height: 100,
    margin: 4,
    backgroundColor: '#EEF4FF',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
