/*
 * Shows icons in a grid of four to a row, each with its name below. All three entries share one
 * grid component and differ in the list of names and in whether a tint replaces the main colour.
 */
import { StyleSheet, Text, View } from 'react-native';
import { iconDrawings } from '@/assets/icons/iconDrawings';
import { IconNameArray, type IconName, type LocalIconName } from '@/assets/icons/iconNames';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { tesselPalette } from '../tokens/colors';
import { tesselTypoGraphy } from '../tokens/typography';
import { Icon } from './Icon';

const localIcons: LocalIconName[] = ['ChevronDown', 'Invest', 'PlusInCircleIcon'];
const tabIcons: (IconName | LocalIconName)[] = [
  'LogoMark',
  'BottomCard',
  'BankNote',
  'Deposit',
  'DepositNew',
  'Gift',
  'History',
  'Invest',
];

/**
 * A white icon would vanish on the light ground, so it gets a dark one. With a `fill` its main
 * colour is no longer white, and the ground stays light.
 */
function Icons({ names, fill }: { names: readonly (IconName | LocalIconName)[]; fill?: string }) {
  return (
    <View style={styles.icons}>
      {names.map((name) => (
        <View key={name} style={styles.cell}>
          <View style={[styles.ground, isWhite(name) && !fill && styles.dark]}>
            <Icon name={name} width={24} height={24} fill={fill} />
          </View>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
        </View>
      ))}
    </View>
  );
}

function isWhite(name: IconName | LocalIconName) {
  // Compares the exact text, so a white written in another way, such as `#fff`, would not get the
  // dark ground.
  return iconDrawings[name].color === '#FFFFFF';
}

export const gallery: GalleryEntry[] = [
  { name: 'Registered icons', draw: () => <Icons names={IconNameArray} /> },
  { name: 'Icons of the app alone', draw: () => <Icons names={localIcons} /> },
  {
    name: 'Tab icons in the tint of the chosen tab',
    // The tint replaces only the main colour: shapes with a colour of their own keep it.
    draw: () => <Icons names={tabIcons} fill={tesselPalette.color_secondary_500} />,
  },
];

const styles = StyleSheet.create({
  icons: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12 },
  cell: { width: '25%', alignItems: 'center', gap: 4, paddingHorizontal: 2 },
  ground: { padding: 8, borderRadius: 8, backgroundColor: tesselPalette.color_gray_50 },
  dark: { backgroundColor: tesselPalette.color_gray_800 },
  name: {
    ...tesselTypoGraphy.overline.regular,
    color: tesselPalette.color_gray_600,
    textAlign: 'center',
  },
});
