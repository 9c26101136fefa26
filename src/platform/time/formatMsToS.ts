/** Whole seconds, rounded up. */
export function formatMsToS(milliseconds: number): number {
  return Math.ceil(milliseconds / 1000);
}
