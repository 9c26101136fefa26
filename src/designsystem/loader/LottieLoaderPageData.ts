/*
 * Holds a table that maps each kind of loader to its animation, size, placement and optional texts
 * and footer. Its `Record` type demands an entry for every kind, so adding one to
 * `LottieLoaderSource` fails the type check until it has a layout here.
 */
import type { ImageValue } from '@/network/wire/ImageValue';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { LOTTIE_ASSETS, type LottieSource } from '@/platform/assets/lottieAssets';
import { staticImage } from '@/platform/constants/staticImage';
import { FontWeight } from '../styles/FontWeight';
import { tesselPalette } from '../tokens/tesselPalette';
import { LottieLoaderSource } from './LottieLoaderSource';

/**
 * The three optional fields are set by the SIM binding entry alone, so code that reads a layout
 * has to cope without them.
 */
interface LoaderLayout {
  animation: LottieSource;
  /** Width and height. */
  animationSize: number;
  /** Covers the whole area; otherwise it stands in the flow of its parent. */
  isCentered: boolean;
  title?: RichTextValue;
  description?: RichTextValue;
  footerImage?: ImageValue;
}

/**
 * One image serves as both `source` and `dynamicImageUrl` of the footer, so the two stay the same.
 */
const poweredByUpi = staticImage('app/powered_by_upi_rupay.png');

/**
 * Used as it is for the page loader and spread into the SIM binding entry, so a change here
 * reaches both.
 */
const pageLoader: LoaderLayout = {
  animation: LOTTIE_ASSETS.LOADER_LOTTIE,
  animationSize: 120,
  isCentered: true,
};

/** What each kind of loader draws. */
export const LottieLoaderPageData: Record<LottieLoaderSource, LoaderLayout> = {
  [LottieLoaderSource.PAGE_LOADER]: pageLoader,
  [LottieLoaderSource.SIMBinding]: {
    ...pageLoader,
    title: {
      type: 'RichTextValue',
      text: 'Verifying mobile number...',
      showClipboard: false,
      style: {
        fontSize: 24,
        lineHeight: 28,
        color: tesselPalette.color_secondary_500,
        fontWeight: FontWeight.semibold,
        textAlign: 'center',
      },
    },
    description: {
      type: 'RichTextValue',
      text: 'Kindly do not press back or switch apps.',
      showClipboard: false,
      style: {
        fontSize: 16,
        lineHeight: 20,
        color: tesselPalette.color_gray_500,
        textAlign: 'center',
      },
    },
    footerImage: {
      type: 'ImageValue',
      source: poweredByUpi,
      dynamicImageUrl: poweredByUpi,
      width: 360,
      height: 40,
      alternateText: 'Powered by UPI',
    },
  },
  [LottieLoaderSource.PAGINATION_LOADER]: {
    animation: LOTTIE_ASSETS.PAGINATION_LOADER_LOTTIE,
    animationSize: 120,
    isCentered: false,
  },
  [LottieLoaderSource.TXN_PROCESSING_LOADER]: {
    animation: LOTTIE_ASSETS.TXN_PROCESSING_LOTTIE,
    animationSize: 500,
    isCentered: true,
  },
};
