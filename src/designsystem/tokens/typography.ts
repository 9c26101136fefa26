/** The text styles of the design system. */
export const TypographyVariant = {
  Heading1: 'heading1',
  Heading2: 'heading2',
  Heading3: 'heading3',
  Heading4: 'heading4',
  Heading5: 'heading5',
  Heading6: 'heading6',
  Body1: 'body1',
  Body2: 'body2',
  Caption: 'caption',
  Overline: 'overline',
  Subtitle1: 'subtitle1',
  Subtitle2: 'subtitle2',
} as const;
/**
 * A union of the values, such as 'body1', so the table below has to have an entry for all twelve
 * variants.
 */
export type TypographyVariant = (typeof TypographyVariant)[keyof typeof TypographyVariant];

/** The weights of the design system. Server styles have other names for them: see toTextStyle. */
export const FontWeight = {
  Regular: 'regular',
  Medium: 'medium',
  Semi: 'semibold',
  Bold: 'bold',
} as const;
/**
 * The member Semi has the value 'semibold', and that value is the key in the table.
 */
export type FontWeight = (typeof FontWeight)[keyof typeof FontWeight];

/**
 * Family and number belong together and are replaced together when a variant departs from the
 * usual faces.
 */
interface Face {
  fontFamily: string;
  fontWeight: '400' | '500' | '600';
}

interface TypographyStyle extends Face {
  /** This and the line height are not scaled to the window. */
  fontSize: number;
  /**
   * Stays in proportion to the text only if it is scaled in the same way as the font size.
   */
  lineHeight: number;
}

/**
 * These four are shared by the variants, so a change here reaches each variant that does not
 * replace the face.
 */
const regular: Face = { fontFamily: 'AnekLatin-Regular', fontWeight: '400' };
const medium: Face = { fontFamily: 'AnekLatin-Medium', fontWeight: '500' };
const semibold: Face = { fontFamily: 'AnekLatin-SemiBold', fontWeight: '600' };
/**
 * Both this and semibold have 600, so the number alone cannot tell them apart. The family does.
 */
const bold: Face = { fontFamily: 'AnekLatin-Bold', fontWeight: '600' };

/**
 * Size and line height are the same in the four weights: body1 is 16 on 22 whether regular or
 * bold.
 */
function inFourWeights(
  fontSize: number,
  lineHeight: number,
  otherFaces?: Partial<Record<FontWeight, Face>>,
): Record<FontWeight, TypographyStyle> {
  // Later entries win. For subtitle1, regular becomes the semibold face and the other three stay,
  // so its regular and semibold styles are equal.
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
