import { sameText } from '@/platform/text/sameText';
import { tesselColors, tesselPalette } from '../tokens/colors';

export const IconSize = sameText('XSMALL', 'SMALL', 'MEDIUM', 'LARGE', 'XLARGE', 'XXLARGE');
export type IconSize = keyof typeof IconSize;

export const ContainerViewType = sameText('CIRCLE', 'SQUARE');
export type ContainerViewType = keyof typeof ContainerViewType;

function box(side: number, borderWidth: number, padding?: number) {
  return {
    width: side,
    height: side,
    borderRadius: 8,
    borderColor: tesselPalette.color_gray_300,
    borderWidth,
    padding,
  };
}

/** The box around an icon or an initial. CIRCLE is a rounded square too, but has no padding. */
export const avatarStyles: Record<ContainerViewType, Record<IconSize, ReturnType<typeof box>>> = {
  CIRCLE: {
    XSMALL: box(28, 2),
    SMALL: box(32, 2),
    MEDIUM: box(40, 1),
    LARGE: box(48, 2),
    XLARGE: box(60, 2),
    XXLARGE: box(80, 2),
  },
  SQUARE: {
    XSMALL: box(28, 2),
    SMALL: box(32, 1, 5),
    MEDIUM: box(40, 1, 6),
    LARGE: box(48, 1.25, 6),
    XLARGE: box(60, 1.5, 4),
    XXLARGE: box(80, 2, 6),
  },
};

function letter(fontSize: number, lineHeight: number) {
  return { fontSize, lineHeight, fontWeight: '600' as const };
}

/** The text of an avatar that shows the initial of a name. */
export const avatarTextStyles: Record<IconSize, ReturnType<typeof letter>> = {
  XSMALL: letter(12, 14),
  SMALL: letter(13, 16),
  MEDIUM: letter(16, 20),
  LARGE: letter(18, 22),
  XLARGE: letter(24, 30),
  XXLARGE: letter(32, 40),
};

/** The colours of avatars that show an initial. */
export const tesselColorsObjArray = [
  tesselColors.secondary_shades,
  tesselColors.pink,
  tesselColors.orange,
  tesselColors.warning,
  tesselColors.primary_shades,
  tesselColors.success,
  tesselColors.blue,
  tesselColors.purple,
  tesselColors.gray,
] as const;

/** Returns the colour of a name's avatar. The same name has the same colour everywhere. */
export function getColorByHashing(name: string): (typeof tesselColorsObjArray)[number] {
  let sum = 0;
  for (let unit = 0; unit < name.length; unit += 1) {
    sum += name.charCodeAt(unit);
  }
  return tesselColorsObjArray[sum % tesselColorsObjArray.length] ?? tesselColors.secondary_shades;
}
