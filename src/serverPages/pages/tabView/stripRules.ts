/** The distance from the start of the strip to the title with this index. */
export const titleStart = (index: number, widths: readonly number[]): number =>
  widths.slice(0, index).reduce((sum, width) => sum + width, 0);

/** The index of the title whose start is closest to the strip's scroll offset. */
export function nearestTitle(offset: number, widths: readonly number[]): number {
  const found = widths.findIndex((width, index) => offset < titleStart(index, widths) + width / 2);
  return found < 0 ? Math.max(widths.length - 1, 0) : found;
}
