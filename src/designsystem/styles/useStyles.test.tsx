/*
 * Checks that the functions from `useStyles` take their scale from the current theme. One hook
 * returns both the converters and `updateTheme`, so the test can change the theme and then read
 * the new converters.
 */
import { act, renderHook } from '@testing-library/react-native';
import { TesselTheme } from '../theme/TesselTheme';
import { TesselThemeProvider } from '../theme/TesselThemeProvider';
import { useTheme } from '../theme/useTheme';
import { useStyles } from './useStyles';

/**
 * Doubling makes scaled and unscaled results easy to tell apart: 40 becomes 80.
 */
const doubled = {
  ...TesselTheme,
  dimension: {
    normalizeHorizontal: (size: number) => size * 2,
    normalizeVertical: (size: number) => size * 2,
  },
};

test('styles follow the theme, and are scaled unless told not to', async () => {
  const { result } = await renderHook(() => ({ ...useStyles(), ...useTheme() }), {
    wrapper: TesselThemeProvider,
  });
  await act(() => result.current.updateTheme(doubled));
  // These are read only after the update, because functions from the first render would still hold
  // the old dimension.
  const { formatTextStylesForUI, formatViewStylesForUI, formatImageStylesForUI } = result.current;
  expect(formatViewStylesForUI({ height: 40 })).toEqual({ height: 80 });
  expect(formatViewStylesForUI({ height: 40 }, false)).toEqual({ height: 40 });
  // The result also names a font, so only the size is compared.
  expect(formatTextStylesForUI({ fontSize: 14 })).toMatchObject({ fontSize: 28 });
  expect(formatTextStylesForUI({ fontSize: 14 }, false)).toMatchObject({ fontSize: 14 });
  expect(formatImageStylesForUI({ marginTop: 4 })).toEqual({ marginTop: 8 });
});
