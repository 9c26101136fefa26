import { LottieLoaderSource } from './LottieLoaderSource';

/** The kinds for those who draw a loader themselves, such as the foot of a list. */
export const LOADER_TYPES = LottieLoaderSource;
