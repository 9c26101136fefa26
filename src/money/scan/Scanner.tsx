/*
 * Narrows `CameraView` to payment codes and turns its events into plain arguments for the parent.
 * It keeps no state: the ref goes straight to the camera view, so the parent itself pauses,
 * resumes and picks pictures. Changes of the preview go to monitoring and to the parent, but a
 * failed start goes to monitoring only, so a parent can notice it just by the missing preview.
 */
import type { Ref } from 'react';
import { CameraView } from '@/native/CameraView';
import type { CameraViewHandle } from '@/native/contracts/scanner';
import { CustomCrashlyticsLogger } from '@/platform/analytics/analyticsServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import {
  BHARAT_QR_PATTERN,
  UPI_MANDATE_PATTERN,
  UPI_QR_PATTERN,
  type QRScanSource,
} from '@/platform/text/paymentTexts';

interface ScannerProps {
  ref?: Ref<CameraViewHandle>;
  /**
   * After a code from the camera, no other follows until `resumeCamera` is called. Pictures are
   * read even during a pause.
   */
  onQrDetected: (text: string, source: QRScanSource) => void;
  /** Also called for a picture without a code. */
  onQRDetectionFailed: () => void;
  onPreviewStateChange?: (isStreaming: boolean) => void;
  /**
   * Also called with false when a pause puts the torch out.
   */
  isTorchOn: (isTorchOn: boolean) => void;
}

/**
 * `uriToMatch` takes a single string, so the list is sent as JSON. Built once, when the module
 * loads, it stays the same for every render.
 */
const paymentPrefixes = JSON.stringify([UPI_QR_PATTERN, BHARAT_QR_PATTERN, UPI_MANDATE_PATTERN]);

/**
 * A camera that passes on payment codes, and reports to monitoring when it starts, stops or fails.
 */
export function Scanner({
  ref,
  onQrDetected,
  onQRDetectionFailed,
  onPreviewStateChange,
  isTorchOn,
}: ScannerProps) {
  return (
    <CameraView
      ref={ref}
      uriToMatch={paymentPrefixes}
      onPreviewStateChange={({ isStreaming }) => {
        // Comes first, so the change is recorded even if the parent's callback throws.
        reportPreview(isStreaming);
        onPreviewStateChange?.(isStreaming);
      }}
      onQrDetected={({ displayValue, source }) => onQrDetected(displayValue, source)}
      onQrRejected={() => onQRDetectionFailed()}
      onCameraStartFailed={({ errorMessage }) => reportFailedStart(errorMessage)}
      onTorchChange={(event) => isTorchOn(event.isTorchOn)}
    />
  );
}

const SOURCE = 'Scanner.tsx';

function reportPreview(isStreaming: boolean): void {
  // `logError` also records normal starts and stops here, so an entry with this name doesn't mean
  // a failure.
  CustomCrashlyticsLogger.logError(
    'PREVIEW_STATE_CHANGED_TRIGGERED',
    SOURCE,
    `timestamp: ${now()}, isStreaming: ${isStreaming}`,
  );
  reportEvent('CAMERA', EVENT_TYPE.CAMERA_PREVIEW_STATE_CHANGED, ['Relic'], {
    en: 'preview_state_change',
    state: isStreaming,
  });
}

function reportFailedStart(reason: string): void {
  CustomCrashlyticsLogger.logError(
    EVENT_TYPE.CAMERA_INIT_FAILED,
    SOURCE,
    `Failed to initialize the camera ${reason}`,
  );
  // Keeps the reason as an attribute of its own, while the crash log has it inside a sentence.
  reportEvent('CAMERA', EVENT_TYPE.CAMERA_INIT_FAILED, ['Vurorov', 'Relic'], {
    en: 'camera_init_failed',
    reason,
  });
}
