/*
 * Checks what buttonStyles makes of a record: height and touch area, colours while enabled and
 * disabled, the label's font, and styles in the server's notation. The styles come back as lists
 * in which later entries win, so the tests flatten them first and compare what would be drawn.
 */
import { StyleSheet } from 'react-native';
import { tesselPalette } from '../tokens/colors';
import { TesselTheme } from '../tokens/theme';
import { buttonStyles, type DrawnButtonValue } from './buttonStyles';

const { color_secondary_500, color_gray_100, color_gray_500, white } = tesselPalette;

/**
 * The title is there because buttonStyles counts no line of text for a button without a label,
 * which would change the hit slop.
 */
function look(value: DrawnButtonValue, isDisabled = false) {
  const styles = buttonStyles({ title: 'Pay', ...value }, isDisabled, TesselTheme);
  const { hitSlop } = styles;
  const box = StyleSheet.flatten(styles.box) ?? {};
  const label = StyleSheet.flatten(styles.label) ?? {};
  const border = Number(box.borderWidth) * 2;
  return {
    height: Number(box.paddingVertical) * 2 + border + Number(label.lineHeight),
    fill: box.backgroundColor,
    label: label.color,
    hitSlop,
  };
}

// The hit slop leaves the border out: a small button counts 20 + 2 × 7 = 34, and (44 - 34) / 2 =
// 5. An unknown size falls back to the kind's own. The last record has no kind and so looks like a
// link, but its background gives it padding.
test.each<[DrawnButtonValue, number, number]>([
  [{ buttonViewType: 'SOLID' }, 48, 0],
  [{ buttonViewType: 'OUTLINE', buttonSize: 'LARGE' }, 48, 0],
  [{ buttonViewType: 'SOLID', buttonSize: 'SMALL' }, 36, 5],
  [{ buttonViewType: 'SOLID', buttonSize: 'HUGE' as 'LARGE' }, 48, 0],
  [{ buttonViewType: 'LINK' }, 20, 12],
  [{}, 20, 12],
  [{ style: { backgroundColor: '#EBEFFF' } }, 36, 5],
])(
  'a button with the record %j is %i high and can be touched %i beyond its edge',
  (value, height, hitSlop) => {
    expect(look(value)).toMatchObject({ height, hitSlop });
  },
);

test('a disabled button is grey, unless its style has a background colour', () => {
  const value: DrawnButtonValue = { buttonViewType: 'SOLID', buttonColor: '#B5EF85' };
  expect(look({ buttonViewType: 'SOLID' })).toMatchObject({
    fill: color_secondary_500,
    label: white,
  });
  expect(look(value)).toMatchObject({ fill: '#B5EF85', label: white });
  expect(look(value, true)).toMatchObject({ fill: color_gray_100, label: color_gray_500 });

  const style = { backgroundColor: '#EBEFFF' };
  // The style's colour comes back in lower case because it is converted; the text colour is passed
  // on as it is.
  expect(look({ ...value, style, buttonTextColor: '#3E36CB' }, true)).toMatchObject({
    fill: '#ebefff',
    label: '#3E36CB',
  });
});

test('the record sets the font of the label, and values that make no sense are ignored', () => {
  const text = (value: DrawnButtonValue) =>
    StyleSheet.flatten(buttonStyles(value, false, TesselTheme).label);
  expect(
    text({ buttonTextSize: 18, buttonTextLineHeight: 24, buttonTextWeight: 'bold' }),
  ).toMatchObject({ fontSize: 18, lineHeight: 24, fontFamily: 'AnekLatin-Bold' });
  // Without a line height in the record, 24 × 1.4 = 33.6 is rounded to 34, which exceeds the
  // look's own.
  expect(text({ buttonTextSize: 24, buttonTextWeight: '500' })).toMatchObject({
    lineHeight: 34,
    fontFamily: 'AnekLatin-Medium',
  });
  expect(text({ buttonTextSize: NaN, buttonTextWeight: 'heavy' })).toMatchObject({
    fontSize: 14,
    fontFamily: 'AnekLatin-SemiBold',
  });
});

test('a style straight from the server is converted, without the values that cannot be read', () => {
  const style = {
    padding: 0,
    flex: 1,
    borderWidth: '2px',
    opacity: '40%',
    width: '50%',
    height: 'tall',
    alignItems: 'FLEX-START',
    borderColor: '#FFFFFF',
  };
  // The padding of 0 has to arrive as paddingVertical and paddingHorizontal, since React Native
  // prefers these to padding and the look sets both.
  const { box } = buttonStyles({ buttonViewType: 'SOLID', style }, false, TesselTheme);
  const drawn = StyleSheet.flatten(box);
  expect(drawn).toMatchObject({
    paddingVertical: 0,
    paddingHorizontal: 0,
    flex: 1,
    borderWidth: 2,
    opacity: 0.4,
    width: '50%',
    alignItems: 'flex-start',
    borderColor: '#ffffff',
  });
  // toMatchObject ignores additional keys, so the missing height needs a check of its own.
  expect(drawn).not.toHaveProperty('height');
});
