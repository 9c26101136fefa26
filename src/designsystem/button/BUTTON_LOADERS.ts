import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';

/** Looping loaders in the colours that dark and light labels have. */
export const BUTTON_LOADERS = {
  DARK_BUTTON_LOADER: LOTTIE_ASSETS.ACTION_LOADER_LOTTIE,
  LIGHT_BUTTON_LOADER: LOTTIE_ASSETS.ACTION_LOADER_WHITE_LOTTIE,
};
