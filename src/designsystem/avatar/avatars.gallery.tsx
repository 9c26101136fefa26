/*
 * Shows avatars in the gallery: letters coloured by name, and both box shapes around an icon, each
 * in all sizes. The sizes come from `IconSize`, so a new one appears here too, once `people` has a
 * name for it.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { Icon } from '../icons/Icon';
import { tesselTypoGraphy } from '../tokens/typography';
import { avatarStyles, avatarTextStyles, getColorByHashing, IconSize } from './avatar';

/**
 * Just the font family is taken, since `avatarTextStyles` sets size, line height and weight.
 */
const { fontFamily } = tesselTypoGraphy.body1.semibold;
const people: Record<IconSize, string> = {
  XSMALL: 'Asha',
  SMALL: 'Binita',
  MEDIUM: 'Chitra',
  LARGE: 'Devika',
  XLARGE: 'Ela',
  XXLARGE: 'Farhan',
};
const sizes = Object.values(IconSize);

function Letter({ size }: { size: IconSize }) {
  const name = people[size];
  // 'Asha' adds up to 381, and 381 % 9 = 3 picks the `warning` shades. Light shades then fill and
  // outline the box, and a dark one colours the letter.
  const color = getColorByHashing(name);
  const box = { backgroundColor: color[50], borderColor: color[200], padding: 0 };
  // `box` has to come last: it replaces the grey border and removes the padding of the square.
  return (
    <View style={[avatarStyles.SQUARE[size], styles.centred, box]}>
      <Text style={[avatarTextStyles[size], { fontFamily, color: color[700] }]}>{name[0]}</Text>
    </View>
  );
}

export const gallery: GalleryEntry[] = [
  {
    name: 'Letters in all sizes',
    record: { type: 'AvatarValue', charToShow: 'Asha', iconSize: 'XSMALL' },
    draw: () => (
      <View style={styles.row}>
        {sizes.map((size) => (
          <Letter key={size} size={size} />
        ))}
      </View>
    ),
  },
  ...(['CIRCLE', 'SQUARE'] as const).map((shape) => ({
    name: `${shape} boxes in all sizes`,
    record: { type: 'ImageValue', containerViewType: shape, iconSize: 'XSMALL' },
    // An icon of half the side fits even inside the padding: 16 of the 20 that a small square
    // leaves.
    draw: () => (
      <View style={styles.row}>
        {sizes.map((size) => (
          <View key={size} style={[avatarStyles[shape][size], styles.centred]}>
            <Icon name="BankDark" width={avatarStyles[shape][size].width / 2} />
          </View>
        ))}
      </View>
    ),
  })),
];

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  centred: { alignItems: 'center', justifyContent: 'center' },
});
