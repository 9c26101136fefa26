/** The kinds of the full-screen loader. */
export const LottieLoaderSource = {
  SIMBinding: 'SIMBinding',
  PAGE_LOADER: 'loader',
  PAGINATION_LOADER: 'pagination-loader',
  TXN_PROCESSING_LOADER: 'TXN_PROCESSING_LOTTIE',
} as const;
export type LottieLoaderSource = (typeof LottieLoaderSource)[keyof typeof LottieLoaderSource];

/** What the full-screen loader draws. */
export interface LottieLoaderState {
  source?: LottieLoaderSource;
  /** Shown while an entry waits for its landing page. */
  isEntryLoader?: boolean;
  /** Leaves room for the bottom tabs. */
  displayBottomTab?: boolean;
}
