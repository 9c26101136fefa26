/** Where the title at a place begins. */
export const startOf = (place: number, widths: readonly number[]): number =>
  widths.slice(0, place).reduce((sum, width) => sum + width, 0);

/** The place whose title begins nearest to where the strip has come to rest. */
export function placeAtRest(rest: number, widths: readonly number[]): number {
  const place = widths.findIndex((width, index) => rest < startOf(index, widths) + width / 2);
  return place < 0 ? Math.max(widths.length - 1, 0) : place;
}
