import type { Ref } from 'react';
import type { QRScanSource } from '@/platform/text/paymentTexts';

/** What the host of a camera screen can do there. */
export interface QRScannerHandle {
  /** Lets the user pick a picture with a code. */
  onGalleryPress: () => void;
  onToggleTorch: () => void;
  /** Reads the code in a picture; the host hears it like any other. */
  processImageFromPath: (path: string) => void;
  /** Shows the way to the system's settings. */
  showPermissionBottomSheet: () => void;
}

export interface QRScannerCameraProps {
  ref?: Ref<QRScannerHandle>;
  /** Whether the camera runs; absent where no host decides on it. */
  showCamera?: boolean;
  /** Inside a page; otherwise full-screen, with a bar of its own. */
  isHalfCamera?: boolean;
  /** Whether the window around the code is drawn; the screen's own flag where absent. */
  isOverlay?: boolean;
  hasCameraPermission: boolean;
  onPreviewStateChange?: (isStreaming: boolean) => void;
  onQrDetected: (text: string, source: QRScanSource) => void;
  onQrDetectionFailed: () => void;
  /** In place of going back. */
  onBackPress?: () => void;
}

export function QRScannerCamera(_props: QRScannerCameraProps) {
  return null;
}
