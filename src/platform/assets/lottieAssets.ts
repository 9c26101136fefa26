import type { LottieViewProps } from 'lottie-react-native';
import actionLoaderWhite from '@/assets/lottie/actionLoaderWhite.json';
import magnifyingGlass from '@/assets/lottie/magnifyingGlass.json';
import { ownEntry } from '@/platform/json';

/** A source for the animation player: a dotLottie file, or an animation imported as JSON. */
export type LottieSource = LottieViewProps['source'];

const lottieFiles = {
  // Loaders
  LOADER_LOTTIE: require('@/assets/lottie/loader.lottie'),
  PAGINATION_LOADER_LOTTIE: require('@/assets/lottie/pagination-loader.lottie'),
  ACTION_LOADER_LOTTIE: require('@/assets/lottie/ActionLoader.lottie'),
  ACTION_LOADER_WHITE_LOTTIE: actionLoaderWhite,
  CIRCLE_LOADING_LOTTIE: require('@/assets/lottie/circle_loader.lottie'),
  HORIZONTAL_DOT_LOADER: require('@/assets/lottie/HorizontalDotLoader.lottie'),
  REWARDS_LOADING_LOTTIE: require('@/assets/lottie/RewardsLoading.lottie'),
  MAGNIFYING_GLASS_LOTTIE: magnifyingGlass,
  // Scanning and device binding
  QR_SCANNER_LOTTIE: require('@/assets/lottie/QRscanner.lottie'),
  QR_PROCESSING_LOTTIE: require('@/assets/lottie/Qr_processing.lottie'),
  DEVICE_BINDING_LOTTIE: require('@/assets/lottie/DeviceBinding.lottie'),
  // Transaction states
  TXN_SUCCESS_LOTTIE: require('@/assets/lottie/txn_success.lottie'),
  TXN_PROCESSING_LOTTIE: require('@/assets/lottie/txn_processing.lottie'),
  TXN_PENDING_LOTTIE: require('@/assets/lottie/txn_pending.lottie'),
  TXN_FAILED_LOTTIE: require('@/assets/lottie/txn_failed.lottie'),
  // Credit score and product progress
  CREDIT_SCORE: require('@/assets/lottie/credit-score.lottie'),
  CREDIT_SCORE_PROGRESS: require('@/assets/lottie/CreditScoreFinal.lottie'),
  PROGRESS_BLUE: require('@/assets/lottie/zeniUPIFinal.lottie'),
  PROGRESS_GREEN: require('@/assets/lottie/RupayCardFinal.lottie'),
  PROGRESS_PINK: require('@/assets/lottie/zeniFDFinal.lottie'),
  // Card application
  CARD_APPLICATION_PROCCESSING: require('@/assets/lottie/card_application_processing.lottie'),
  CBC_AXIS_CARD_ALLOCATED: require('@/assets/lottie/axis_card_processed.lottie'),
  CBC_UTKARSH_CARD_ALLOCATED: require('@/assets/lottie/utkarsh_card_processed.lottie'),
  // Bento grid cards
  BENTO_CARD_LOTTIE_INIT: require('@/assets/lottie/bento_card_init.lottie'),
  BENTO_CARD_LOTTIE_PROGRESS_70: require('@/assets/lottie/bento_card_progress_70.lottie'),
  BENTO_CARD_LOTTIE_PROGRESS_90: require('@/assets/lottie/bento_card_progress_90.lottie'),
  BENTO_CARD_LOTTIE_PROGRESS_AXIS_70: require('@/assets/lottie/bento_card_progress_axis_70.lottie'),
  BENTO_CARD_LOTTIE_PROGRESS_AXIS_90: require('@/assets/lottie/bento_card_progress_axis_90.lottie'),
};

export type LottieAssetKey = keyof typeof lottieFiles;

/** The animations that ship with the app. */
export const LOTTIE_ASSETS: Readonly<Record<LottieAssetKey, LottieSource>> = lottieFiles;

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

/** The animation that the server calls `source`, or `undefined` if there is none. */
export function requireLottieAsset(source: string): LottieSource | undefined {
  const key = ownEntry(keyOfSource, source);
  return key && LOTTIE_ASSETS[key];
}
