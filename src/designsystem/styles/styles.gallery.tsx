/*
 * Gallery samples for the conversion of server styles, after a chart of the design system's own
 * typography. The builders `text` and `boxes` put the same style objects into an entry's record
 * and into its drawing, so the two can't drift apart. The drawing converts them with `useStyles`,
 * which scales by the current theme, so sizes on the screen may differ from the numbers here.
 */
import { Text, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { ServerTextStyle, ServerViewStyle } from '@/network/wire/style';
import { tesselPalette } from '../tokens/colors';
import { FontWeight, tesselTypoGraphy, TypographyVariant } from '../tokens/typography';
import { useStyles } from './useStyles';

function StyledText({ style }: { style: ServerTextStyle }) {
  const { formatTextStylesForUI } = useStyles();
  return <Text style={formatTextStylesForUI(style)}>Paid ₹ 1,250 to Asha</Text>;
}

/** Three boxes with the inner style, in a box with the outer style. */
function StyledBoxes({ outer, inner }: { outer: ServerViewStyle; inner: ServerViewStyle }) {
  const { formatViewStylesForUI } = useStyles();
  // Converted once, since the three boxes share one style.
  const box = formatViewStylesForUI(inner);
  return (
    <View style={formatViewStylesForUI(outer)}>
      <View style={box} />
      <View style={box} />
      <View style={box} />
    </View>
  );
}

/**
 * The style goes in unconverted, so the record keeps server words such as 'line_through'.
 */
function text(name: string, style: ServerTextStyle): GalleryEntry {
  return { name, record: style, draw: () => <StyledText style={style} /> };
}

/**
 * The record keeps the two styles apart: `containerStyle` for the outer box, `style` for the three
 * inner ones.
 */
function boxes(name: string, outer: ServerViewStyle, inner: ServerViewStyle): GalleryEntry {
  return {
    name,
    record: { containerStyle: outer, style: inner },
    draw: () => <StyledBoxes outer={outer} inner={inner} />,
  };
}

const { color_gray_100, color_gray_300, color_gray_800, color_secondary_500 } = tesselPalette;
/**
 * Samples spread this first and add their own keys after it, so a sample's key wins over the same
 * key here.
 */
const plain: ServerTextStyle = { color: color_gray_800, fontSize: 16, lineHeight: 24 };
const row: ServerViewStyle = { flexDirection: 'row', gap: 8 };
const brand: ServerViewStyle = { backgroundColor: color_secondary_500, borderRadius: 8 };

/**
 * One entry for each typography variant comes first and has no record, because its styles are
 * tokens and not server styles. The entries after it mix forms that a server may send: '2px' is
 * read as a border of 2, '50%' as an opacity of 0.5, while a width of '50%' stays a share of the
 * outer box.
 */
export const gallery: GalleryEntry[] = [
  ...Object.values(TypographyVariant).map((variant) => ({
    name: variant,
    // Draws the variant in each weight, labelled with the weight's name; the row wraps where the
    // screen is too narrow.
    draw: () => (
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 }}>
        {Object.values(FontWeight).map((weight) => (
          <Text key={weight} style={[tesselTypoGraphy[variant][weight], { color: color_gray_800 }]}>
            {weight}
          </Text>
        ))}
      </View>
    ),
  })),
  text('Text, normal', { ...plain, fontWeight: 'normal' }),
  text('Text, medium', { ...plain, fontWeight: 'medium' }),
  text('Text, semibold', { ...plain, fontWeight: 'semibold' }),
  text('Text, bold', { ...plain, fontWeight: 'bold' }),
  text('Text, underlined and spaced', {
    ...plain,
    textDecorationLine: 'underline',
    letterSpacing: 1,
  }),
  text('Text, struck through, to the right', {
    ...plain,
    textDecorationLine: 'line_through',
    textAlign: 'right',
  }),
  text('Text with a shadow', { ...plain, textShadow: '1px 2px 3px #98A2B3' }),
  boxes('Boxes in a row', row, { ...brand, flex: 1, height: 40 }),
  boxes('Boxes by shares of the width', {}, { ...brand, width: '50%', height: 16, marginTop: 8 }),
  boxes(
    'A dashed border around half opaque boxes',
    { ...row, padding: 12, borderWidth: '2px', borderStyle: 'dashed', borderColor: color_gray_300 },
    { ...brand, width: 40, height: 40, opacity: '50%' },
  ),
  boxes(
    'Boxes with a shadow',
    { ...row, justifyContent: 'space-between', backgroundColor: color_gray_100, padding: 16 },
    {
      width: 72,
      height: 48,
      backgroundColor: tesselPalette.white,
      borderRadius: 12,
      shadowColor: tesselPalette.black,
      shadowOffsetHeight: 2,
      shadowRadius: 6,
      shadowOpacity: 0.2,
      elevation: 4,
    },
  ),
];
