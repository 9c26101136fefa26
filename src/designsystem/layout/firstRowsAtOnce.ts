/**
 * The `overrideProps` of a `FlashList` that draws its whole first screen at once. By default, it
 * draws the first rows two by two, and measures them after each step.
 */
export const firstRowsAtOnce = { initialDrawBatchSize: 12 };
