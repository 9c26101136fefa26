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
 * A union of the values, such as 'heading1', not of the keys, so Record types over it must cover
 * all the variants.
 */
export type TypographyVariant = (typeof TypographyVariant)[keyof typeof TypographyVariant];
