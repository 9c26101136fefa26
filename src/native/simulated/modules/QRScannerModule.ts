/*
 * Keeps whether the scanner is visible. The calls can hide it and ask for its state, but not show
 * it.
 */
import { defineModule } from '../defineModule';

export const qrScannerModule = defineModule('QRScannerModule', {
  run: { isVisible: false },
  calls: (module) => ({
    hideQRScanner: async () => module.change({ isVisible: false }),
    isQRScannerVisible: async () => module.state.isVisible,
  }),
});
