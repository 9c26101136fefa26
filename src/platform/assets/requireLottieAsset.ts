import { ownEntry } from '@/platform/json/ownEntry';
import { LOTTIE_ASSETS, type LottieAssetKey, type LottieSource } from './lottieAssets';

/** The names by which the server asks for an animation that ships with the app. */
export const LOTTIE_SOURCE_TYPE = {
  Success: 'SUCCESS',
  BentoCardInit: 'BENTO_CARD_INIT',
  BENTO_CARD_LOTTIE_PROGRESS_70: 'BENTO_CARD_LOTTIE_PROGRESS_70',
  BENTO_CARD_LOTTIE_PROGRESS_90: 'BENTO_CARD_LOTTIE_PROGRESS_90',
  BENTO_CARD_LOTTIE_PROGRESS_AXIS_70: 'BENTO_CARD_LOTTIE_PROGRESS_AXIS_70',
  BENTO_CARD_LOTTIE_PROGRESS_AXIS_90: 'BENTO_CARD_LOTTIE_PROGRESS_AXIS_90',
} as const;

export type LOTTIE_SOURCE_TYPE = (typeof LOTTIE_SOURCE_TYPE)[keyof typeof LOTTIE_SOURCE_TYPE];

const keyOfSource: Readonly<Record<LOTTIE_SOURCE_TYPE, LottieAssetKey>> = {
  SUCCESS: 'TXN_SUCCESS_LOTTIE',
  BENTO_CARD_INIT: 'BENTO_CARD_LOTTIE_INIT',
  BENTO_CARD_LOTTIE_PROGRESS_70: 'BENTO_CARD_LOTTIE_PROGRESS_70',
  BENTO_CARD_LOTTIE_PROGRESS_90: 'BENTO_CARD_LOTTIE_PROGRESS_90',
  BENTO_CARD_LOTTIE_PROGRESS_AXIS_70: 'BENTO_CARD_LOTTIE_PROGRESS_AXIS_70',
  BENTO_CARD_LOTTIE_PROGRESS_AXIS_90: 'BENTO_CARD_LOTTIE_PROGRESS_AXIS_90',
};

/** The animation that the server names by `source`; nothing for any other text. */
export function requireLottieAsset(source: string): LottieSource | undefined {
  const key = ownEntry(keyOfSource, source);
  return key && LOTTIE_ASSETS[key];
}
