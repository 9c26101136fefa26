import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { useAppState } from '@/platform/system/useAppState';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { settingsCard } from '@/serverPages/actions/errorScreens/settingsCard';
import { QRScannerCamera } from './QRScannerCamera';
import { invalidCodeCard } from './scanErrorCards';
import { useAutomaticCameraRequest } from './useAutomaticCameraRequest';
import { useScanRouting } from './useScanRouting';
import { CameraFailureNotice, CameraNotice, useCameraFailure } from './Viewfinder';

/** The scanner as a screen of its own. A link or shortcut can open the app here. */
export function ScanAndPay() {
  const permission = useCameraPermission();
  const isFocused = useIsFocused();
  const { isAppFocused } = useAppState();
  const [isCodeInvalid, setCodeInvalid] = useState(false);
  const closeSheet = () => setCodeInvalid(false);
  const [pause, setPause] = useScanPause();
  const showCamera =
    permission.isGranted && isFocused && isAppFocused && !isCodeInvalid && pause === 'none';
  const { routeScannedQr } = useScanRouting({
    // If the payment fails, home then opens with the full-screen scanner.
    isCameraOpen: false,
    closeCamera: () => setPause('begun'),
  });

  const [isStreaming, setStreaming] = useState(false);
  const [hasFailed] = useCameraFailure(showCamera && !isStreaming);

  return (
    <>
      <QRScannerCamera
        showCamera={showCamera}
        // The camera view also reads codes in pictures, which needs no permission, so it's always
        // there.
        hasCameraPermission
        onPreviewStateChange={setStreaming}
        onQrDetected={routeScannedQr}
        onQrDetectionFailed={() => setCodeInvalid(true)}
      />
      {permission.isMissing && (
        <CameraNotice
          text="The app may not use the camera yet."
          button={{ title: 'Allow the camera', onPress: permission.request }}
        />
      )}
      {permission.isGranted && pause === 'endable' && (
        <CameraNotice button={{ title: 'Scan again', onPress: () => setPause('none') }} />
      )}
      {hasFailed && <CameraFailureNotice />}
      <ErrorCardSheet
        isVisible={permission.isBlocked}
        onClose={permission.giveUp}
        card={settingsCard(permission.giveUp)}
      />
      <ErrorCardSheet
        isVisible={isCodeInvalid}
        onClose={closeSheet}
        card={invalidCodeCard(closeSheet, 'Try again')}
        tracking={{ ck: 'qr_scan_failed_bs_load', failure_reason: 'unrecognized_format' }}
      />
    </>
  );
}

function useCameraPermission() {
  const [isStatusRead, setStatusRead] = useState(false);
  /**
   * Only the system settings can grant the permission, and the sheet that says so is still open.
   */
  const [isBlocked, setBlocked] = useState(false);
  const {
    hasPermission: isGranted,
    requestPermission: request,
    handleSettingsListener,
  } = usePermissionHandler(
    'CAMERA',
    {
      granted: () => setBlocked(false),
      blocked: () => {
        setBlocked(true);
        handleSettingsListener();
      },
    },
    undefined,
    () => setStatusRead(true),
  );
  useAutomaticCameraRequest({ hasPermission: isGranted, isStatusRead, request });

  return {
    isGranted,
    isMissing: isStatusRead && !isGranted,
    isBlocked,
    request,
    giveUp: () => {
      setBlocked(false);
      handleSettingsListener(false);
    },
  };
}

/** Milliseconds until the user can scan again. If the code opens a page, it does so sooner. */
const RESTART_DELAY = 3_000;

/**
 * Keeps the camera off after a code until the user taps "Scan again". Otherwise the camera might
 * still see the code and open the same page again, just after the user has left it.
 */
function useScanPause() {
  const [pause, setPause] = useState<'none' | 'begun' | 'endable'>('none');
  useEffect(() => {
    if (pause !== 'begun') {
      return undefined;
    }
    const timer = setTimeout(() => setPause('endable'), RESTART_DELAY);
    return () => clearTimeout(timer);
  }, [pause]);
  return [pause, setPause] as const;
}
