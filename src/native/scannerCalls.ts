/*
 * Builds the scanner's calls on functions that a real or simulated phone supplies. Visibility
 * follows from the opening that is held there: showing sets it, while hiding or a reported back
 * press sets it to null. Picked pictures and reported events leave through `raise`.
 */
import type { QRScannerModule, ScannerEvents, ScannerOpening } from './contracts/scanner';

interface ScannerPlace {
  opening: () => ScannerOpening;
  setOpening: (opening: ScannerOpening) => void;
  raise: (event: string, payload?: unknown) => void;
  /** Rejects if the user picks no picture. */
  pickPicture: () => Promise<{ path: string }>;
}

/** Creates the calls of `QRScannerModule` for real phones and for the simulated one. */
export function scannerCalls(place: ScannerPlace): QRScannerModule {
  return {
    showQRScanner: async (enableReportScan, reportScanInterval) => {
      // Showing an open scanner again keeps its first options.
      if (!place.opening()) {
        place.setOpening({ enableReportScan, reportScanInterval });
      }
    },
    hideQRScanner: async () => place.setOpening(null),
    isQRScannerVisible: async () => place.opening() !== null,
    openGallery: async () => {
      const picked = await place.pickPicture().catch(() => undefined);
      if (picked) {
        place.raise('onUriResolved', { uri: picked.path } satisfies ScannerEvents['onUriResolved']);
      }
    },
    report: async (event, payload) => {
      if (event === 'onScanBackPress') {
        // Cleared before the event is raised, so listeners already find the scanner hidden.
        place.setOpening(null);
      }
      place.raise(event, payload);
    },
  };
}
