/*
 * Arranges the flat palette by purpose and by shade, so that views can write gray[300] instead of
 * a palette key. Families with a full set of shades are built by shadesOf, while red is filled in
 * by hand from the three colours it has.
 */
import { tesselPalette } from './tesselPalette';

/**
 * Shades requires all eleven of these, so a lookup by shade has an entry in each family, red
 * included.
 */
type Shade = 25 | 50 | 100 | 200 | 300 | 400 | 500 | 600 | 700 | 800 | 900;
type Shades = Readonly<Record<Shade, string>>;
type Family =
  | 'primary'
  | 'secondary'
  | 'gray'
  | 'success'
  | 'warning'
  | 'error'
  | 'blue'
  | 'pink'
  | 'purple'
  | 'orange';

/**
 * Builds the palette keys from the name: 'gray' with 25 reads color_gray_25. A family added to the
 * union needs all eleven such keys in the palette.
 */
function shadesOf(family: Family): Shades {
  return {
    25: tesselPalette[`color_${family}_25`],
    50: tesselPalette[`color_${family}_50`],
    100: tesselPalette[`color_${family}_100`],
    200: tesselPalette[`color_${family}_200`],
    300: tesselPalette[`color_${family}_300`],
    400: tesselPalette[`color_${family}_400`],
    500: tesselPalette[`color_${family}_500`],
    600: tesselPalette[`color_${family}_600`],
    700: tesselPalette[`color_${family}_700`],
    800: tesselPalette[`color_${family}_800`],
    900: tesselPalette[`color_${family}_900`],
  };
}

/**
 * Red is no Family because shadesOf would look for eleven keys. Shades below 500 share the first
 * of these colours, and those above 500 the last.
 */
const { color_red_50, color_red_500, color_red_600 } = tesselPalette;

/** The palette by what a colour is for, and by shade. */
export const tesselColors = {
  primary: tesselPalette.color_primary_500,
  secondary: tesselPalette.color_secondary_500,
  white: tesselPalette.white,
  black: tesselPalette.black,
  transparent: tesselPalette.transparent,
  primary_shades: shadesOf('primary'),
  secondary_shades: shadesOf('secondary'),
  gray: shadesOf('gray'),
  success: shadesOf('success'),
  warning: shadesOf('warning'),
  error: shadesOf('error'),
  blue: shadesOf('blue'),
  pink: shadesOf('pink'),
  purple: shadesOf('purple'),
  orange: shadesOf('orange'),
  // Red has three colours only.
  red: {
    25: color_red_50,
    50: color_red_50,
    100: color_red_50,
    200: color_red_50,
    300: color_red_50,
    400: color_red_50,
    500: color_red_500,
    600: color_red_600,
    700: color_red_600,
    800: color_red_600,
    900: color_red_600,
  } satisfies Shades,
};
