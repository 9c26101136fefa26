/*
 * Holds the text measures of letter avatars, one for each icon size.
 */
import type { IconSize } from './IconSize';

function letter(fontSize: number, lineHeight: number) {
  // `as const` keeps the type '600', as a plain `string` isn't accepted as a font weight.
  return { fontSize, lineHeight, fontWeight: '600' as const };
}

/** The initial in a letter avatar. */
export const avatarTextStyles: Record<IconSize, ReturnType<typeof letter>> = {
  XSMALL: letter(12, 14),
  SMALL: letter(13, 16),
  MEDIUM: letter(16, 20),
  LARGE: letter(18, 22),
  XLARGE: letter(24, 30),
  XXLARGE: letter(32, 40),
};
