import type { QRScanSource } from '@/platform/text/paymentTexts';

export type QrFailureReason =
  | 'kv_deeplink_url'
  | 'external_web_url'
  | 'unrecognized_format'
  | 'empty_or_missing_barcode_data';

export interface FullScreenScanner {
  isScannerVisible: boolean;
  showScanner: () => void;
  hideScanner: () => void;
  /** The picture that the user picks comes to `onPicture`. */
  openGallery: () => void;
}

/** The full-screen scanner, for a page that opens it. */
export function useQRScanner(
  _onScan: (text: string, source: QRScanSource) => void,
  _onFailure: (reason: QrFailureReason) => void,
  _onBack: () => void,
  _onPicture?: (uri: string) => void,
): FullScreenScanner {
  return {
    isScannerVisible: false,
    showScanner: () => undefined,
    hideScanner: () => undefined,
    openGallery: () => undefined,
  };
}
