import type { Ref } from 'react';
import type { QRScanSource } from '@/platform/text/paymentTexts';

/**
 * Raised with a `ScannerOpening` when the full-screen scanner opens or closes. A new listener gets
 * the current one at once.
 */
export const SCANNER_STATE_EVENT = 'onScannerState';

/** The options with which the full-screen scanner was opened, or null while it is closed. */
export type ScannerOpening = { enableReportScan: boolean; reportScanInterval: number } | null;

/** The events of the full-screen scanner and the gallery, with their payloads. */
export interface ScannerEvents {
  onQrCodeScannedResult: {
    /** Whether the text asks for a payment. */
    result: boolean;
    /** The text, if it asks for a payment. */
    scannedQr?: string;
    source?: QRScanSource;
    /** The text in any case. */
    displayValue?: string;
  };
  /** The user has left the scanner, and it has closed. */
  onScanBackPress: undefined;
  /** The user has picked a picture. */
  onUriResolved: { uri?: string };
  onEvent: Record<string, unknown>;
}

/**
 * The full-screen scanner, which covers all pages of the app. The module only knows whether it is
 * open, and passes its events on. The app itself draws the scanner.
 */
export interface QRScannerModule {
  /** Does nothing if the scanner is already open. */
  showQRScanner: (enableReportScan: boolean, reportScanInterval: number) => Promise<void>;
  /** Does nothing if the scanner isn't open. */
  hideQRScanner: () => Promise<void>;
  isQRScannerVisible: () => Promise<boolean>;
  /** Lets the user choose one of the phone's pictures. */
  openGallery: () => Promise<void>;
  /** The scanner's view calls this to raise an event. */
  report: <Name extends keyof ScannerEvents>(
    event: Name,
    payload?: ScannerEvents[Name],
  ) => Promise<void>;
}

/** Lets the user choose one of the phone's pictures. */
export interface ImagePicker {
  /** Rejects if the user chooses nothing. The size is only used with cropping. */
  openImagePicker: (options: {
    width: number;
    height: number;
    cropping: boolean;
  }) => Promise<{ path: string; mime: string }>;
}

/**
 * Android: reports when the phone is raised or laid down. It measures gravity along the phone's
 * axes in m/s². The y-axis runs along the height of the screen, and measures 9.8 if the phone
 * stands on its lower edge.
 */
export interface GravitySensorModule {
  /**
   * The phone is upright when `y` reaches its threshold and neither `x` nor `z` exceeds its own.
   * After the first time, the subsequent threshold applies to `y`. The phone is no longer upright
   * when `y` has fallen below the threshold by `subsequentDelta`. Changes below
   * `minimumUpdateDifference` are ignored.
   */
  initialise: (
    xAxisThreshold: number,
    yAxisThreshold: number,
    subsequentYAxisThreshold: number,
    zAxisThreshold: number,
    minimumUpdateDifference: number,
    subsequentDelta: number,
    throttleInMillis: number,
  ) => Promise<void>;
  startUpdates: () => Promise<void>;
  stopUpdates: () => Promise<void>;
}

export const GRAVITY_SENSOR_EVENT = 'GravitySensorEvent';
export interface GravitySensorEvent {
  isVertical: boolean;
  [field: string]: unknown;
}

/**
 * A view that shows the camera's live picture in a page. The camera is on while the view is mounted
 * and not paused. The view reports only one code until the camera is resumed.
 */
export interface CameraViewProps {
  ref?: Ref<CameraViewHandle>;
  /**
   * A JSON list of prefixes. Texts that start with one of them are detected, and all others are
   * rejected.
   */
  uriToMatch: string;
  onPreviewStateChange: (event: { isStreaming: boolean }) => void;
  onQrDetected: (event: { displayValue: string; source: QRScanSource }) => void;
  /** Also called for a picture without a code, with an empty `displayValue`. */
  onQrRejected: (event: { uriToMatch: string; displayValue: string }) => void;
  onCameraStartFailed: (event: { errorMessage: string }) => void;
  onTorchChange: (event: { isTorchOn: boolean }) => void;
}

export interface CameraViewHandle {
  pauseCamera: () => void;
  resumeCamera: () => void;
  toggleTorch: () => void;
  /** Reads the code in a picture. This also works while the camera is paused. */
  processImageFromGallery: (path: string) => void;
}
