/** The full-screen scanner, which lies over all of the app's own pages. */
export interface QRScannerModule {
  /** Does nothing when it isn't open. */
  hideQRScanner: () => Promise<void>;
  isQRScannerVisible: () => Promise<boolean>;
}
