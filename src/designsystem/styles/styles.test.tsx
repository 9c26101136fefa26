/*
 * Checks how server styles become React Native styles. Two tables pair a server style with the
 * exact result for texts and for views, and single tests cover bold on iOS, icons, scaling by the
 * theme and styles drawn without conversion. The tables pass a fixed scale straight to the
 * converters, while the theme test goes through the hooks and a provider. The inputs include
 * unusable values on purpose: the converters have to drop those and keep the rest of the style.
 */
import { act, renderHook } from '@testing-library/react-native';
import { TesselTheme, TesselThemeProvider, useTheme } from '../tokens/theme';
import { toTextStyle } from './toTextStyle';
import { drawableStyle, toImageStyle, toViewStyle } from './toViewStyle';
import { useStyles } from './useStyles';

// The scale for a window that is twice as wide and three times as high as in the design.
const scale = {
  // The two factors differ so that a result shows which one was used: a font size of 14 becomes 28
  // and a top padding of 2 becomes 6. A height takes this factor too, so 40 becomes 80 and not
  // 120.
  normalizeHorizontal: (size: number) => size * 2,
  normalizeVertical: (size: number) => size * 3,
};

/**
 * The font of a text style whose weight is absent or unknown, such as 'heavy'; no `fontWeight` key
 * comes with it. A style that is null or undefined gets no font at all.
 */
const regular = { fontFamily: 'AnekLatin-Regular' };

/** Styles as the server may send them, including values that their types don't allow. */
const textCases: [server: object | null | undefined, text: object][] = [
  [undefined, {}],
  [null, {}],
  [{}, regular],
  [
    { color: '#101828', fontSize: 14, lineHeight: 20, textAlign: 'center', letterSpacing: 0.5 },
    {
      ...regular,
      color: '#101828',
      fontSize: 28,
      lineHeight: 40,
      textAlign: 'center',
      letterSpacing: 0.5,
    },
  ],
  [
    { flexGrow: 0, flexShrink: 1, paddingTop: 2, paddingBottom: 4, marginTop: 8, width: 10 },
    { ...regular, flexGrow: 0, flexShrink: 1, paddingTop: 6, paddingBottom: 12 },
  ],
  [{ fontWeight: 'normal' }, { ...regular, fontWeight: '400' }],
  [{ fontWeight: 'medium' }, { fontFamily: 'AnekLatin-Medium', fontWeight: '500' }],
  [{ fontWeight: 'semibold' }, { fontFamily: 'AnekLatin-SemiBold', fontWeight: '600' }],
  [{ fontWeight: 'bold' }, { fontFamily: 'AnekLatin-Bold' }],
  [{ fontWeight: 'heavy' }, regular],
  [{ textDecorationLine: 'line_through' }, { ...regular, textDecorationLine: 'line-through' }],
  [
    { textDecorationLine: 'underline_line_through' },
    { ...regular, textDecorationLine: 'underline line-through' },
  ],
  [{ textDecorationLine: 'constructor' }, regular],
  [
    { textShadow: '1px -2px 3 rgba(0, 0, 0, 0.5)' },
    {
      ...regular,
      textShadowOffset: { width: 1, height: -2 },
      textShadowRadius: 3,
      textShadowColor: 'rgba(0, 0, 0, 0.5)',
    },
  ],
  [{ textShadow: '1px 2px #000000' }, regular],
  [{ textShadow: '1px 2px 3px' }, regular],
  [
    { color: '', fontSize: '12px', lineHeight: 'normal', paddingTop: 1e9 },
    { ...regular, fontSize: 24 },
  ],
];

// Keys that don't belong to a text style, such as `width`, are dropped. So are a size of 1e9,
// which is above the largest size allowed, a line height of 'normal', and a shadow that lacks its
// radius or its colour.
test.each(textCases)('the server’s text style %j is converted', (server, text) => {
  // Strict, so a dropped key must be absent: a key that is present but undefined would fail here.
  expect(toTextStyle(server, scale, false)).toStrictEqual(text);
});

// The last argument of `toTextStyle` stands for iOS. The table above passes false, and there bold
// yields the font family alone.
test('bold has a weight on iOS only', () => {
  const bold = { fontFamily: 'AnekLatin-Bold', fontWeight: '700' };
  expect(toTextStyle({ fontWeight: 'bold' }, scale, true)).toStrictEqual(bold);
});

/**
 * Zero is not treated alike everywhere: `top`, `minHeight` and `elevation` lose it, while margins,
 * paddings, `borderRadius` and the opacities keep it. `padding` wins over `paddingHorizontal`: 12
 * beside 4 gives 24 across and 36 down. Offsets such as `bottom` and the least width stay
 * unscaled. Shares are read as numbers and written again, so '50.50%' comes out as '50.5%'.
 */
const viewCases: [server: object | null | undefined, view: object][] = [
  [undefined, {}],
  [{}, {}],
  [
    { alignItems: 'CENTER', justifyContent: 'center', flex: 1, flexDirection: 'row' },
    { alignItems: 'center', justifyContent: 'center', flex: 1, flexDirection: 'row' },
  ],
  [
    { borderRadius: 0, borderWidth: '2px', borderColor: '#D0D5DD', borderStyle: 'dashed' },
    { borderRadius: 0, borderWidth: 2, borderColor: '#D0D5DD', borderStyle: 'dashed' },
  ],
  [
    { position: 'absolute', top: 0, bottom: -4, left: '50%', minHeight: 0, minWidth: 40 },
    {
      position: 'absolute',
      bottom: -4,
      left: '50%',
      minWidth: 40,
    },
  ],
  [{ margin: 8 }, { marginHorizontal: 16, marginVertical: 24 }],
  [
    { margin: 0, padding: 0 },
    {
      marginHorizontal: 0,
      marginVertical: 0,
      paddingHorizontal: 0,
      paddingVertical: 0,
    },
  ],
  [{ paddingHorizontal: 4 }, { paddingHorizontal: 4 }],
  [
    { padding: 12, paddingHorizontal: 4 },
    { paddingHorizontal: 24, paddingVertical: 36 },
  ],
  [
    { marginTop: 1, marginLeft: 1, paddingBottom: 1, paddingRight: 1, gap: 1 },
    { marginTop: 3, marginLeft: 2, paddingBottom: 3, paddingRight: 2, gap: 3 },
  ],
  [
    { width: '100%', height: 40, maxWidth: '120', maxHeight: '50.50%' },
    { width: '100%', height: 80, maxWidth: 240, maxHeight: '50.5%' },
  ],
  [{ width: 'auto', height: '12px', margin: 'auto', gap: '5%' }, { height: 24 }],
  [{ opacity: '40%' }, { opacity: 0.4 }],
  [{ opacity: '0.4' }, { opacity: 0.4 }],
  [{ opacity: 0 }, { opacity: 0 }],
  [{ opacity: 'none' }, {}],
  [
    { shadowOffsetHeight: 2, shadowRadius: 4, shadowOpacity: 0, elevation: 0 },
    { shadowOffset: { height: 2, width: 0 }, shadowRadius: 4, shadowOpacity: 0 },
  ],
  [{ color: '#000000', marginHorizontal: 8, marginVertical: 8, paddingVertical: 8 }, {}],
];

test.each(viewCases)('the server’s view style %j is converted', (server, view) => {
  expect(toViewStyle(server, scale)).toStrictEqual(view);
});

// The general `margin` is left out as well; only the margins of single sides pass, here 1 * 2 and
// 1 * 3.
test('an icon takes only the margins of a server style', () => {
  const server = { marginLeft: 1, marginTop: 1, margin: 8, width: 40, backgroundColor: '#FFFFFF' };
  expect(toImageStyle(server, scale)).toStrictEqual({ marginLeft: 2, marginTop: 3 });
});

test('styles are scaled by the theme, unless the caller turns scaling off', async () => {
  const doubled = {
    ...TesselTheme,
    dimension: {
      normalizeHorizontal: (size: number) => size * 2,
      normalizeVertical: (size: number) => size * 2,
    },
  };
  // Both hooks run in one component, so the theme is changed in the same provider that the
  // formatters read from.
  const { result } = await renderHook(() => ({ ...useStyles(), ...useTheme() }), {
    wrapper: TesselThemeProvider,
  });
  // `act` lets the redraw with the new theme finish before the next line reads the result.
  await act(() => result.current.updateTheme(doubled));
  // Has to be read after the update, because each render puts a new object into `result.current`.
  const { formatTextStylesForUI, formatViewStylesForUI, formatImageStylesForUI } = result.current;
  expect(formatViewStylesForUI({ height: 40 })).toEqual({ height: 80 });
  expect(formatViewStylesForUI({ height: 40 }, false)).toEqual({ height: 40 });
  // Matches only a part, because a converted text style also carries its font family.
  expect(formatTextStylesForUI({ fontSize: 14 })).toMatchObject({ fontSize: 28 });
  expect(formatTextStylesForUI({ fontSize: 14 }, false)).toMatchObject({ fontSize: 14 });
  expect(formatImageStylesForUI({ marginTop: 4 })).toEqual({ marginTop: 8 });
});

test('a server style that was not converted can be drawn, with its sizes unscaled', () => {
  // Colours are expected in lower case here, unlike in the view table, where '#D0D5DD' stays as
  // sent. '8px' becomes the number 8, and `padding` is split into its two directions.
  const sent = { color: '#FFFFFF', backgroundColor: '#D92D20', marginTop: '8px', padding: 4 };
  expect(drawableStyle(sent)).toEqual({
    color: '#ffffff',
    backgroundColor: '#d92d20',
    marginTop: 8,
    paddingHorizontal: 4,
    paddingVertical: 4,
  });
});
