import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Vibration } from 'react-native';
import {
  SCANNER_STATE_EVENT,
  type ScannerEvents,
  type ScannerOpening,
} from '@/native/contracts/scanner';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { recordCustomEvents } from '@/platform/analytics/analyticsServices';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, unawaited } from '@/platform/async';
import { enableReportScan, reportScanInterval } from '@/platform/remoteConfig/getters';
import { currentState } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { KV_DEEPLINK_PATTERN, WEB_URL_PATTERN } from '@/platform/text/links';
import type { QRScanSource } from '@/platform/text/paymentTexts';

/** Why a text is no payment code, as analytics know it. */
export const QrFailureReason = {
  KV_DEEPLINK_URL: 'kv_deeplink_url',
  EXTERNAL_WEB_URL: 'external_web_url',
  UNRECOGNIZED_FORMAT: 'unrecognized_format',
  BLANK_OR_EMPTY: 'empty_or_missing_barcode_data',
} as const;
export type QrFailureReason = (typeof QrFailureReason)[keyof typeof QrFailureReason];

export interface FullScreenScannerControls {
  isScannerVisible: boolean;
  /** After the delay in milliseconds, unless it is on its way already. Counts as visible at once. */
  showScanner: (delay?: number) => void;
  hideScanner: () => void;
  /** The picture that the user picks comes to `onPicture`, before the call has settled. */
  openGallery: () => Promise<void>;
}

const scanner = nativeModule('QRScannerModule');

/**
 * Pages with a scanner stay open below others, and the phone tells its events to all of them. Only
 * the page that opened the scanner last acts on them, and only the one that opened the gallery.
 */
const openedBy: { scanner?: symbol; gallery?: symbol } = {};

/** Milliseconds in which a page's own camera lets go of the phone's. */
export const CAMERA_RELEASE = 250;

/** The full-screen scanner, for a page that opens it. */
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
      // The scanner covers the page until the next one is on its way.
      setTimeout(closeOwn, 0);
      return;
    }
    Vibration.vibrate(200);
    const reason = getFailureReasonForScannedQr(event.displayValue);
    onFailure(reason);
    close();
    // The text may be the password of a Wi-Fi network or a login: it stays on the phone.
    report(CLIENT_EVENT_TYPE.APP_ERROR, { ...event, displayValue: reason });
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

/** Whether the scanner is open, whoever opened or closed it; so from the moment it is asked for. */
function useScannerState() {
  const [isOpen, setIsOpen] = useState(false);
  /** The call that opens it, until it is open, or the call has failed or had its time. */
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

function report(eventType: string, params: Record<string, unknown>): void {
  EventManager.triggerGenericClientEvent({ eventType, eventName: EVENT_TYPE.CAMERA, params }, [
    'Relic',
  ]);
}

/** On iOS the monitoring gets the fields as they are, without those that the app adds. */
function reportDiagnosis(fields: Record<string, unknown>): void {
  if (isIOS) {
    recordCustomEvents(CLIENT_EVENT_TYPE.APP_PERF, EVENT_TYPE.CAMERA, fields);
  } else {
    report(CLIENT_EVENT_TYPE.APP_PERF, fields);
  }
}
