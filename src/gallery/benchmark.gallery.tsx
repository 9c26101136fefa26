import { useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy, TypographyVariant } from '@/designsystem/tokens/typography';
import type { ButtonValue, ImageValue, RichTextValue } from '@/network/wire/value';
import { requireAsset } from '@/platform/assets/requireAsset';
import { staticImage } from '@/platform/assets/staticImage';
import type { GalleryEntry } from './GalleryEntry';

export const gallery: GalleryEntry[] = [
  { name: 'Sixty mixed views', draw: () => <ViewsBenchmark /> },
];

const pages = { 'From records': PageOfRecords, 'By hand': PageByHand, Empty: () => null };
type PageName = keyof typeof pages;

/** Shows one of the pages. `npm run bench:views` presses the buttons and measures the time. */
function ViewsBenchmark() {
  const [shown, setShown] = useState<PageName>('Empty');
  const Page = pages[shown];
  return (
    <View>
      <View style={styles.choices}>
        {(Object.keys(pages) as PageName[]).map((name) => (
          <Pressable key={name} role="button" style={styles.choice} onPress={() => setShown(name)}>
            <Text style={styles.choiceText}>{name}</Text>
          </Pressable>
        ))}
      </View>
      <Page />
    </View>
  );
}

/** The sixty views, drawn by the design system from their records. */
function PageOfRecords() {
  return mixedRows.map(({ text, picture, button }, index) => (
    <View key={index} style={styles.row}>
      <TesselImageComponent value={picture} />
      <TesselRichTextView richTextValue={text} variant={TypographyVariant.Body2} />
      <TesselButton value={button} onClick={() => undefined} />
    </View>
  ));
}

interface MixedRow {
  text: RichTextValue;
  picture: ImageValue;
  button: ButtonValue;
}

const banks = ['hdfc', 'sbi', 'axis', 'kotak', 'icici-bank'];

function row(_: unknown, index: number): MixedRow {
  const name = `Account ${index + 1}`;
  return {
    text: {
      type: 'RichTextValue',
      text: `${name} ending 1234`,
      textColor: '#1D2939',
      style: { fontSize: 14, lineHeight: 20, fontWeight: 'normal' },
      containerStyle: { flex: 1 },
      styles: [{ startIndex: 0, endIndex: name.length, fontWeight: 'semibold' }],
    },
    picture: {
      type: 'ImageValue',
      source: staticImage(`banks/${banks[index % banks.length]}.webp`),
      width: 40,
      height: 40,
    },
    button: {
      type: 'RichButtonValue',
      buttonViewType: 'SOLID',
      buttonSize: 'SMALL',
      title: 'Pay',
    },
  };
}

/**
 * The records of sixty views as the server would send them. Each row has a text, a picture and a
 * button.
 */
const mixedRows: readonly MixedRow[] = Array.from({ length: 20 }, row);

const bankPictures = [
  requireAsset('HDFC_BANK'),
  requireAsset('SBI_BANK'),
  requireAsset('AXIS_BANK'),
  requireAsset('KOTAK_BANK'),
  requireAsset('ICICI_BANK'),
];
const accounts = Array.from({ length: 20 }, (_, index) => ({
  name: `Account ${index + 1}`,
  bank: bankPictures[index % bankPictures.length],
}));

/** The same sixty views, written by hand for this one page. */
function PageByHand() {
  return accounts.map(({ name, bank }) => (
    <View key={name} style={styles.row}>
      <Image source={bank} style={styles.picture} />
      <Text style={styles.text}>
        <Text style={styles.name}>{name}</Text> ending 1234
      </Text>
      <Pressable
        role="button"
        hitSlop={4}
        onPress={() => undefined}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Text style={styles.label}>Pay</Text>
      </Pressable>
    </View>
  ));
}

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', gap: 20 },
  choice: { minHeight: 44, justifyContent: 'center' },
  choiceText: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.color_secondary_500 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
  picture: { width: 40, height: 40 },
  text: { ...tesselTypoGraphy.body2.regular, flex: 1, color: tesselPalette.color_gray_800 },
  name: tesselTypoGraphy.body2.semibold,
  button: {
    paddingVertical: 8,
    paddingHorizontal: 13,
    borderRadius: 8,
    backgroundColor: tesselPalette.color_secondary_500,
  },
  pressed: { backgroundColor: tesselPalette.color_secondary_600 },
  label: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.white },
});
