import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Vibration } from 'react-native';
import {
  SCANNER_STATE_EVENT,
  type ScannerEvents,
  type ScannerOpening,
} from '@/native/contracts/scanner';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { recordCustomEvents } from '@/platform/analytics/analyticsServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { type CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, unawaited } from '@/platform/async';
import { enableReportScan, reportScanInterval } from '@/platform/remoteConfig/getters';
import { currentState } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { KV_DEEPLINK_PATTERN, WEB_URL_PATTERN } from '@/platform/text/links';
import type { QRScanSource } from '@/platform/text/paymentTexts';

/** Why a scanned text isn't a payment code, as reported to analytics. */
export const QrFailureReason = {
  KV_DEEPLINK_URL: 'kv_deeplink_url',
  EXTERNAL_WEB_URL: 'external_web_url',
  UNRECOGNIZED_FORMAT: 'unrecognized_format',
  BLANK_OR_EMPTY: 'empty_or_missing_barcode_data',
} as const;
export type QrFailureReason = (typeof QrFailureReason)[keyof typeof QrFailureReason];

export interface FullScreenScannerControls {
  isScannerVisible: boolean;
  /**
   * Opens the scanner after `delay` milliseconds, unless it's open or opening already.
   * `isScannerVisible` is true from this call on.
   */
  showScanner: (delay?: number) => void;
  hideScanner: () => void;
  /** Resolves when the gallery has closed. `onPicture` has got the chosen picture by then. */
  openGallery: () => Promise<void>;
}

const scanner = nativeModule('QRScannerModule');

/**
 * The pages that opened the scanner and the gallery last. Several pages with a scanner may be open,
 * one above the other, and all of them get the phone's events. Only these two handle them.
 */
const openedBy: { scanner?: symbol; gallery?: symbol } = {};

/** Milliseconds that a page's own view needs to release the phone's camera. */
export const CAMERA_RELEASE_TIME = 250;

/** Lets a page open the full-screen scanner and the gallery, and get their results. */
export function useQRScanner(
  onScan: (text: string, source: QRScanSource) => void,
  onFailure: (reason: QrFailureReason) => void,
  onBack: () => void,
  onPicture?: (uri: string) => void,
): FullScreenScannerControls {
  const [host] = useState(() => Symbol('scanner host'));
  const { isScannerVisible, open, close } = useScannerState();

  const closeOwn = () => {
    if (openedBy.scanner === host) {
      close();
    }
  };

  const onResult = useEffectEvent((event: ScannerEvents['onQrCodeScannedResult']) => {
    if (currentState()?.Device.activeInternetConnection) {
      Vibration.vibrate(100);
    }
    if (event.result) {
      onScan(event.scannedQr ?? '', event.source ?? 'CAMERA');
      // The scanner closes only when the next page is opening. Until then it covers this one.
      setTimeout(closeOwn, 0);
      return;
    }
    Vibration.vibrate(200);
    const reason = getFailureReasonForScannedQr(event.displayValue);
    onFailure(reason);
    close();
    // The text itself isn't reported, because it may be a Wi-Fi password or a login.
    report('APP_ERROR', { ...event, displayValue: reason });
  });
  const onLeft = useEffectEvent(() => onBack());
  const onPicked = useEffectEvent(({ uri }: ScannerEvents['onUriResolved']) => {
    if (uri) {
      onPicture?.(uri);
    }
  });

  useEffect(() => {
    const isScanning = () => openedBy.scanner === host;
    const stops = [
      listen('onQrCodeScannedResult', (event) => isScanning() && onResult(event)),
      listen('onScanBackPress', () => isScanning() && onLeft()),
      listen('onEvent', (fields) => isScanning() && reportDiagnosis(fields)),
      listen('onUriResolved', (event) => openedBy.gallery === host && onPicked(event)),
    ];
    return () => {
      stops.forEach((stop) => stop());
      if (isScanning()) {
        openedBy.scanner = undefined;
        unawaited(scanner.hideQRScanner);
      }
    };
  }, [host]);

  return {
    isScannerVisible,
    showScanner: (delay) => {
      if (!isScannerVisible) {
        openedBy.scanner = host;
        open(delay);
      }
    },
    hideScanner: close,
    openGallery: () => {
      openedBy.gallery = host;
      return scanner.openGallery().catch(() => undefined);
    },
  };
}

/**
 * Knows whether the scanner is open, whatever has opened or closed it, and whether it's about to
 * open.
 */
function useScannerState() {
  const [isOpen, setIsOpen] = useState(false);
  /**
   * The running call that opens the scanner. It ends when the scanner is open, or after a time
   * limit.
   */
  const [opening, setOpening] = useState<symbol>();
  const delayed = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    const stop = onNativeEvent<ScannerOpening>('QRScannerModule', SCANNER_STATE_EVENT, (state) => {
      setIsOpen(state !== null);
      setOpening((call) => (state ? undefined : call));
    });
    return () => {
      stop();
      clearTimeout(delayed.current);
    };
  }, []);

  return {
    isScannerVisible: isOpen || opening !== undefined,
    open: (delay = 0) => {
      const call = Symbol('opening');
      const end = () => setOpening((last) => (last === call ? undefined : last));
      const start = () =>
        limitWait(scanner.showQRScanner(enableReportScan(), reportScanInterval())).then(end, end);
      setOpening(call);
      clearTimeout(delayed.current);
      if (delay > 0) {
        delayed.current = setTimeout(() => void start(), delay);
      } else {
        void start();
      }
    },
    close: () => {
      clearTimeout(delayed.current);
      setOpening(undefined);
      unawaited(scanner.hideQRScanner);
    },
  };
}

function listen<Name extends keyof ScannerEvents>(
  event: Name,
  listener: (payload: ScannerEvents[Name]) => void,
): () => void {
  return onNativeEvent('QRScannerModule', event, listener);
}

export function getFailureReasonForScannedQr(text?: string): QrFailureReason {
  if (!text) {
    return QrFailureReason.BLANK_OR_EMPTY;
  }
  if (text.includes(KV_DEEPLINK_PATTERN)) {
    return QrFailureReason.KV_DEEPLINK_URL;
  }
  return WEB_URL_PATTERN.test(text)
    ? QrFailureReason.EXTERNAL_WEB_URL
    : QrFailureReason.UNRECOGNIZED_FORMAT;
}

function report(eventType: CLIENT_EVENT_TYPE, params: Record<string, unknown>): void {
  reportEvent(eventType, EVENT_TYPE.CAMERA, ['Relic'], params);
}

/** On iOS, monitoring gets only these fields, without those that the app adds to other events. */
function reportDiagnosis(fields: Record<string, unknown>): void {
  if (isIOS) {
    recordCustomEvents('APP_PERF', EVENT_TYPE.CAMERA, fields);
  } else {
    report('APP_PERF', fields);
  }
}
