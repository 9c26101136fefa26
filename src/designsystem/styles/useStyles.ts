import type { ServerTextStyle, ServerViewStyle } from '@/network/wire/style';
import { isIOS } from '@/platform/system/platform';
import { tesselDimension, type TesselDimension } from '../tokens/sizes';
import { useTheme } from '../tokens/theme';
import { toTextStyle } from './toTextStyle';
import { toImageStyle, toViewStyle } from './toViewStyle';

const unscaled: TesselDimension = {
  normalizeHorizontal: (size) => size,
  normalizeVertical: (size) => size,
};

function convertersFor(dimension: TesselDimension) {
  const scaleFor = (normalize?: boolean) => (normalize === false ? unscaled : dimension);
  return {
    /** Sizes are scaled to the window unless `normalize` is false. */
    formatTextStylesForUI: (style?: ServerTextStyle | null, normalize?: boolean) =>
      toTextStyle(style, scaleFor(normalize), isIOS),
    formatViewStylesForUI: (style?: ServerViewStyle | null, normalize?: boolean) =>
      toViewStyle(style, scaleFor(normalize)),
    formatImageStylesForUI: (style?: ServerViewStyle | null) => toImageStyle(style, dimension),
  };
}

// Created once, because views that depend on these functions would render again for new ones.
const tesselConverters = convertersFor(tesselDimension);

/** Converts the styles that the server sends for React Native's views. */
export function useStyles() {
  const { dimension } = useTheme().theme;
  return dimension === tesselDimension ? tesselConverters : convertersFor(dimension);
}
