import type { Ref } from 'react';
import type { QRScanSource } from '@/platform/text/paymentTexts';

/** Whether the full-screen scanner is open, and how: a new listener hears it at once. */
export const SCANNER_STATE_EVENT = 'onScannerState';

/** What the full-screen scanner was opened with; null while it is closed. */
export type ScannerOpening = { enableReportScan: boolean; reportScanInterval: number } | null;

/** What the full-screen scanner and the gallery report, by the name of the event. */
export interface ScannerEvents {
  onQrCodeScannedResult: {
    /** Whether the text asks for a payment. */
    result: boolean;
    /** The text, when it does. */
    scannedQr?: string;
    source?: QRScanSource;
    /** Whatever was read. */
    displayValue?: string;
  };
  /** The user has left the scanner, which has closed itself. */
  onScanBackPress: undefined;
  /** The user has picked a picture. */
  onUriResolved: { uri?: string };
  onEvent: Record<string, unknown>;
}

/**
 * The full-screen scanner, which lies over all of the app's own pages. The module only says whether
 * it is open and passes its events on; the app draws it.
 */
export interface QRScannerModule {
  /** Does nothing while it is open. */
  showQRScanner: (enableReportScan: boolean, reportScanInterval: number) => Promise<void>;
  /** Does nothing when it isn't open. */
  hideQRScanner: () => Promise<void>;
  isQRScannerVisible: () => Promise<boolean>;
  /** The user picks one of the phone's pictures. */
  openGallery: () => Promise<void>;
  /** The scanner's view tells what has happened there. */
  report: <Name extends keyof ScannerEvents>(
    event: Name,
    payload?: ScannerEvents[Name],
  ) => Promise<void>;
}

/** The pictures and files of the phone, for the user to choose from. */
export interface ImagePicker {
  /** Rejects when the user closes it. The size counts only with cropping. */
  openImagePicker: (options: {
    width: number;
    height: number;
    cropping: boolean;
  }) => Promise<{ path: string; mime: string }>;
}

/**
 * Tells, on Android, when the phone is raised or laid down, from what the earth pulls along its axes
 * in m/s²: `y` runs along the screen's height and is 9.8 for a phone that stands on its lower edge.
 */
export interface GravitySensorModule {
  /**
   * The phone is upright when `y` reaches its threshold, the subsequent one after the first time, and
   * neither of the other axes exceeds its own. It no longer is when `y` falls below that threshold by
   * `subsequentDelta`. Changes below `minimumUpdateDifference` don't count.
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
 * The camera's live picture inside a page. It runs while it is mounted and not paused. A code is
 * reported once; then the view is silent until it is resumed.
 */
export interface CameraViewProps {
  ref?: Ref<CameraViewHandle>;
  /** JSON list of beginnings: texts with one of them are detected, all others rejected. */
  uriToMatch: string;
  onPreviewStateChange: (event: { isStreaming: boolean }) => void;
  onQrDetected: (event: { displayValue: string; source: QRScanSource }) => void;
  /** Also for a picture without a code, whose `displayValue` is empty. */
  onQrRejected: (event: { uriToMatch: string; displayValue: string }) => void;
  onCameraStartFailed: (event: { errorMessage: string }) => void;
  onTorchChange: (event: { isTorchOn: boolean }) => void;
}

export interface CameraViewHandle {
  pauseCamera: () => void;
  resumeCamera: () => void;
  toggleTorch: () => void;
  /** Reads the code in a picture, also while the camera is paused. */
  processImageFromGallery: (path: string) => void;
}
