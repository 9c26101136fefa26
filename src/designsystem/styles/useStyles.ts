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

// Made once, so that views which depend on the functions are not drawn anew for their sake.
const tesselConverters = convertersFor(tesselDimension);

/** Turns the styles that the server sends into styles that the toolkit's views take. */
export function useStyles() {
  const { dimension } = useTheme().theme;
  return dimension === tesselDimension ? tesselConverters : convertersFor(dimension);
}
