import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';
import type { Action } from '@/network/wire/action';
import type { AnalyticsSink } from '@/platform/analytics/EventManager';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { isAndroid, isIOS } from '@/platform/system/platform';
import { useAppState } from '@/platform/system/useAppState';
import { useAuthenticationState } from '@/session/AuthSlice';
import { reportSensorEvent, useGravitySensor, useSensorAllowed } from '../gravitySensor';
import { reportCameraPermission, reportInvalidCode, reportTapToScan } from '../scannerEvents';
import { shouldAutoOpenCamera } from '../shouldAutoOpenCamera';
import { useAutomaticCameraRequest } from '../useAutomaticCameraRequest';
import { CAMERA_RELEASE_TIME, useQRScanner } from '../useQRScanner';
import { useScannerRoute } from '../useScannerRoute';
import { useScanRouting } from '../useScanRouting';
import { closedCamera, scanCameraReducer } from './scanCamera';

export type QRBottomSheetType = 'CAMERA' | 'INVALID_QR';

interface Host {
  /**
   * The page's action for scanned codes. It decides which amount page opens, and its parameters.
   */
  successAction?: Action;
  getScrollOffset: () => number;
  scrollToTop: () => void;
}

const SINKS: AnalyticsSink[] = ['Vurorov', 'Relic'];

/** Milliseconds after which the camera closes by itself. */
const AUTO_CLOSE = 8_000;
/** Milliseconds for a sheet to close before the scanner covers the page. */
const SHEET_CLOSE = 50;

/**
 * Controls the camera of the scan-and-pay page, the full-screen scanner over it, and their sheets.
 */
export function useCameraHolder({ successAction, getScrollOffset, scrollToTop }: Host) {
  const [camera, send] = useReducer(scanCameraReducer, closedCamera);
  const isCameraOpen = camera.mode !== 'OFF';
  const closeCamera = () => send('CLOSED');
  const sheet = useSheet();

  const { routeScannedQr } = useScanRouting({ successAction, isCameraOpen, closeCamera });
  function rejectCode() {
    closeCamera();
    reportInvalidCode(SINKS);
    sheet.show('INVALID_QR');
  }
  const { isScannerVisible, showScanner } = useQRScanner(routeScannedQr, rejectCode, closeCamera);
  function openScanner(delay?: number) {
    closeCamera();
    showScanner(delay);
  }

  const permission = useCameraPermission(sheet, openScanner);
  const { hasPermission, isRequestPending } = permission;
  const isInFront = useIsFocused();
  const { isAppFocused } = useAppState();
  const isCovered = isScannerVisible || sheet.isVisible;
  const isKeptClosed = useScannerRoute({ isAppInFront: isAppFocused, openScanner });

  const openIfDue = useEffectEvent(() => {
    const isDue = shouldAutoOpenCamera({
      isAppInFront: isAppFocused,
      isPageInFront: isInFront,
      scrollOffset: getScrollOffset(),
      hasPermission,
      isRequestPending,
      isCovered,
      isKeptClosed,
    });
    if (isDue) {
      send('OPENED');
    }
  });
  useEffect(() => openIfDue(), [isAppFocused, hasPermission, isRequestPending]);

  useEffect(() => {
    if (camera.mode !== 'BRIEF') {
      return undefined;
    }
    const timer = setTimeout(() => send('CLOSED'), AUTO_CLOSE);
    return () => clearTimeout(timer);
  }, [camera.mode]);

  const leaveApp = useEffectEvent(() => {
    closeCamera();
    permission.endRequest();
  });
  useEffect(() => {
    if (!isAppFocused) {
      leaveApp();
    }
  }, [isAppFocused]);

  const leavePage = useEffectEvent(() => {
    closeCamera();
    permission.forgetSettings();
  });
  useEffect(() => {
    if (!isInFront) {
      leavePage();
    }
  }, [isInFront]);

  const isSensorAllowed = useSensorAllowed();
  useEffect(() => {
    // From now on, the camera opens and closes when the phone is raised and laid down.
    if (isSensorAllowed) {
      send('CLOSED');
    }
  }, [isSensorAllowed]);
  useGravitySensor(isSensorAllowed && hasPermission && !isCovered, (event) => {
    reportSensorEvent(event);
    if (event.isVertical) {
      send('RAISED');
      scrollToTop();
    } else {
      closeCamera();
    }
  });

  const isUnlocked = useAuthenticationState() === 'AUTHENTICATED';
  function tapToScan() {
    if (isIOS && !isUnlocked) {
      return;
    }
    reportTapToScan();
    if (!hasPermission) {
      permission.requestForScanner();
    } else {
      openScanner(isCameraOpen ? CAMERA_RELEASE_TIME : 0);
    }
  }

  return {
    isCameraOpen,
    hasPicture: camera.hasPicture,
    closeCamera,
    tapToScan,
    /** Props for `QRScannerCamera`. */
    cameraProps: {
      // The full-screen scanner has its own camera view. If both ran, both would read the same
      // code.
      showCamera: isCameraOpen && !isCovered,
      hasCameraPermission: hasPermission,
      isFullScreenScannerOpen: isScannerVisible,
      onPreviewStateChange: (isStreaming: boolean) => send(isStreaming ? 'PICTURE' : 'NO_PICTURE'),
      onQrDetected: routeScannedQr,
      onQrDetectionFailed: rejectCode,
    },
    sheet: {
      ...sheet,
      close: () => {
        sheet.hide();
        if (sheet.kind === 'INVALID_QR') {
          openScanner(SHEET_CLOSE);
        } else {
          permission.forgetSettings();
        }
      },
    },
  };
}

function useSheet() {
  const [sheet, setSheet] = useState({ isVisible: false, kind: 'CAMERA' as QRBottomSheetType });
  return {
    ...sheet,
    show: (kind: QRBottomSheetType) => setSheet({ isVisible: true, kind }),
    // The sheet keeps its card while it fades out.
    hide: () => setSheet(({ kind }) => ({ isVisible: false, kind })),
  };
}

/** Asks for the camera permission, by itself and when the user taps to open the scanner. */
function useCameraPermission(sheet: ReturnType<typeof useSheet>, openScanner: () => void) {
  const [isStatusRead, setStatusRead] = useState(false);
  const [isRequestPending, setRequestPending] = useState(false);
  const isScannerWanted = useRef(false);

  const { hasPermission, requestPermission, handleSettingsListener } = usePermissionHandler(
    'CAMERA',
    {
      granted: () => {
        reportCameraPermission('allow', SINKS);
        sheet.hide();
        if (isScannerWanted.current) {
          isScannerWanted.current = false;
          openScanner();
        }
      },
      denied: () => reportCameraPermission('deny', SINKS),
      blocked: () => {
        reportCameraPermission('deny', SINKS);
        sheet.show('CAMERA');
        handleSettingsListener();
      },
      limited: sheet.hide,
      unavailable: sheet.hide,
    },
    undefined,
    () => setStatusRead(true),
  );

  function request() {
    // On Android, the camera doesn't open as soon as the permission is granted, but only after the
    // app has been in the background.
    setRequestPending(isAndroid);
    requestPermission();
  }
  useAutomaticCameraRequest({ hasPermission, isStatusRead, request });

  return {
    hasPermission,
    isRequestPending,
    requestForScanner: () => {
      isScannerWanted.current = true;
      request();
    },
    /** Called when the app goes to the background. A granted permission counts from then on. */
    endRequest: () => {
      if (hasPermission) {
        setRequestPending(false);
      }
    },
    forgetSettings: () => handleSettingsListener(false),
  };
}
