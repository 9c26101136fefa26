/*
 * Holds the fixed measures of avatar boxes, by shape and then by size.
 */
import { tesselPalette } from '../tokens/tesselPalette';
import type { ContainerViewType } from './ContainerViewType';
import type { IconSize } from './IconSize';

/**
 * The side includes border and padding, so these reduce the room for the content: a small square
 * leaves 32 - 2 × 1 - 2 × 5 = 20. Without the last argument, `padding` is undefined and takes no
 * room.
 */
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

/** The box around an icon or a letter. A "circle" is a rounded square without padding. */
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
