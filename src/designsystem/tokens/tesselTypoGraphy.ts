/*
 * Builds the table of text styles, looked up first by variant and then by weight. Four shared
 * faces pair a font family with a font weight, and inFourWeights joins them with the size and line
 * height of a variant.
 */
import type { FontWeight } from './FontWeight';
import type { TypographyVariant } from './TypographyVariant';

/**
 * Family and weight stay together, so replacing a face changes both.
 */
interface Face {
  fontFamily: string;
  fontWeight: '400' | '500' | '600';
}

interface TypographyStyle extends Face {
  /** Not scaled yet, like the line height. */
  fontSize: number;
  /**
   * In the same unscaled units as the font size, so the two have to be scaled alike.
   */
  lineHeight: number;
}

const regular: Face = { fontFamily: 'AnekLatin-Regular', fontWeight: '400' };
const medium: Face = { fontFamily: 'AnekLatin-Medium', fontWeight: '500' };
const semibold: Face = { fontFamily: 'AnekLatin-SemiBold', fontWeight: '600' };
/**
 * Has the same number as semibold. The family is what makes it bolder.
 */
const bold: Face = { fontFamily: 'AnekLatin-Bold', fontWeight: '600' };

/**
 * A variant may swap single faces through otherFaces: subtitle2 maps regular to semibold and
 * medium to bold.
 */
function inFourWeights(
  fontSize: number,
  lineHeight: number,
  otherFaces?: Partial<Record<FontWeight, Face>>,
): Record<FontWeight, TypographyStyle> {
  // The spread comes last so that the variant's faces replace the shared ones.
  const faces = { regular, medium, semibold, bold, ...otherFaces };
  return {
    regular: { fontSize, lineHeight, ...faces.regular },
    medium: { fontSize, lineHeight, ...faces.medium },
    semibold: { fontSize, lineHeight, ...faces.semibold },
    bold: { fontSize, lineHeight, ...faces.bold },
  };
}

/** The text style of each variant in each weight. */
export const tesselTypoGraphy: Record<TypographyVariant, Record<FontWeight, TypographyStyle>> = {
  heading1: inFourWeights(60, 72, {
    medium: { ...medium, fontWeight: '400' },
    semibold: { ...semibold, fontWeight: '400' },
  }),
  heading2: inFourWeights(32, 40),
  heading3: inFourWeights(32, 40),
  heading4: inFourWeights(30, 38),
  heading5: inFourWeights(24, 32),
  heading6: inFourWeights(20, 30),
  body1: inFourWeights(16, 22),
  body2: inFourWeights(14, 20),
  caption: inFourWeights(12, 18),
  overline: inFourWeights(10, 16),
  subtitle1: inFourWeights(16, 22, { regular: semibold }),
  subtitle2: inFourWeights(14, 20, { regular: semibold, medium: bold }),
};
