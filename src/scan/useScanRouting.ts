import type { Action } from '@/network/wire/action';
import type { QRScanSource } from '@/platform/text/paymentTexts';

interface ScanHost {
  /** From the page: chooses and fills the amount page. */
  successAction?: Action;
  /** Whether the host's own camera is open. */
  isCameraOpen: boolean;
  closeCamera: () => void;
}

/** Where a scanned code leads. */
export function useScanRouting(_host: ScanHost): {
  routeScannedQr: (text: string, source: QRScanSource) => void;
} {
  return { routeScannedQr: () => undefined };
}
