/*
 * Gathers the colours, text styles, spacing and scaling functions into one theme object.
 */
import { tesselColors } from '../tokens/tesselColors';
import { tesselDimension } from '../tokens/tesselDimension';
import { tesselSpacing } from '../tokens/tesselSpacing';
import { tesselTypoGraphy } from '../tokens/tesselTypoGraphy';

export const TesselTheme = {
  colors: tesselColors,
  typography: tesselTypoGraphy,
  spacing: tesselSpacing,
  dimension: tesselDimension,
};
/**
 * Follows the object, so a new entry needs no second declaration.
 */
export type TesselTheme = typeof TesselTheme;
