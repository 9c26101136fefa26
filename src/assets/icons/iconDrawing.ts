/**
 * One part of an icon on the 24 × 24 grid: a line with round ends and joins, or an area filled
 * even-odd. A part without a colour takes the icon's own, which the caller may replace.
 */
export type IconShape =
  | { readonly line: string; readonly width?: number; readonly color?: string }
  | { readonly area: string; readonly color?: string };

export type IconDrawing = {
  readonly color: string;
  readonly shapes: readonly IconShape[];
};

/** The width of a line that names none. */
export const ICON_LINE_WIDTH = 1.75;
