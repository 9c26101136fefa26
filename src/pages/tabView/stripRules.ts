/**
 * Where the title at each of `count` places begins. After the last tab the first one follows. Ends
 * before the place that isn't known, as long as a width is missing.
 */
export function placeOffsets(widths: readonly (number | undefined)[], count: number): number[] {
  const offsets: number[] = [];
  for (let place = 0, offset = 0; place < count; place += 1) {
    offsets.push(offset);
    const width = widths[place % widths.length];
    if (width === undefined) {
      break;
    }
    offset += width;
  }
  return offsets;
}

/** The place whose title begins nearest to where the strip has come to rest. */
export function placeAtRest(rest: number, offsets: readonly number[]): number {
  const distances = offsets.map((offset) => Math.abs(offset - rest));
  return Math.max(distances.indexOf(Math.min(...distances)), 0);
}
