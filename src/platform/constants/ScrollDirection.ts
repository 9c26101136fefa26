/** Numbered, and named back by number. */
export enum ScrollDirection {
  UP,
  DOWN,
}
