/*
 * Lists the scanner artworks by key, derives their type from the keys and picks the default.
 */
import { sameText } from '@/platform/text/sameText';

/** Artwork of the scanner window. */
export const DynamicQRScannerThemes = sameText(
  'CHRISTMAS',
  'VALENTINE',
  'REPUBLIC_DAY',
  'HALF_QR_WINDOW',
);

export type DynamicQRScannerThemes = keyof typeof DynamicQRScannerThemes;

export const DEFAULT_QR_SCANNER_BG = DynamicQRScannerThemes.HALF_QR_WINDOW;
