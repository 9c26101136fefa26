/**
 * One part of an icon on a grid of 24 × 24: a line with round ends and joins, or an area that is
 * filled by the even-odd rule. A part without a colour has the main colour of the icon, which
 * callers can replace.
 */
export type IconShape =
  | { readonly line: string; readonly width?: number; readonly color?: string }
  | { readonly area: string; readonly color?: string };

export type IconDrawing = {
  readonly color: string;
  readonly shapes: readonly IconShape[];
};

/** The default width of a line. */
export const ICON_LINE_WIDTH = 1.75;
