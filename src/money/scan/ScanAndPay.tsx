import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { useAppState } from '@/platform/system/useAppState';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { QRScannerCamera } from './QRScannerCamera';
import { invalidCodeCard, settingsCard } from './scanErrorCards';
import { useAutomaticCameraRequest } from './useAutomaticCameraRequest';
import { useScanRouting } from './useScanRouting';
import { CameraNotice, MissingPicture, useMissingPicture } from './Viewfinder';

/** The scanner as a screen of its own, for those who enter the app to scan. */
export function ScanAndPay() {
  const permission = useCameraPermission();
  const isFocused = useIsFocused();
  const { isAppFocused } = useAppState();
  const [isCodeInvalid, setCodeInvalid] = useState(false);
  const closeSheet = () => setCodeInvalid(false);
  const [rest, setRest] = useRest();
  const showCamera =
    permission.isHeld && isFocused && isAppFocused && !isCodeInvalid && rest === 'none';
  const { routeScannedQr } = useScanRouting({
    // After a payment that fails, home goes on with the full-screen scanner.
    isCameraOpen: false,
    closeCamera: () => setRest('short'),
  });

  const [isStreaming, setStreaming] = useState(false);
  const [hasFailed] = useMissingPicture(showCamera && !isStreaming);

  return (
    <>
      <QRScannerCamera
        showCamera={showCamera}
        // Its view also reads the codes in pictures, for which no camera is needed.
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
      {permission.isHeld && rest === 'long' && (
        <CameraNotice button={{ title: 'Scan again', onPress: () => setRest('none') }} />
      )}
      {hasFailed && <MissingPicture />}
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
  /** Only the system's settings can grant it now, and the user hasn't declined to go there. */
  const [isBlocked, setBlocked] = useState(false);
  const {
    hasPermission: isHeld,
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
  useAutomaticCameraRequest({ hasPermission: isHeld, isStatusRead, request });

  return {
    isHeld,
    isMissing: isStatusRead && !isHeld,
    isBlocked,
    request,
    giveUp: () => {
      setBlocked(false);
      handleSettingsListener(false);
    },
  };
}

/** A code opens its page sooner than that, if it opens one at all. */
const LONG_REST = 3_000;

/**
 * The camera rests after a code until the user asks for it again. While that code is in view, it
 * would else lead back to the very page that the user has just left.
 */
function useRest() {
  const [rest, setRest] = useState<'none' | 'short' | 'long'>('none');
  useEffect(() => {
    if (rest !== 'short') {
      return undefined;
    }
    const timer = setTimeout(() => setRest('long'), LONG_REST);
    return () => clearTimeout(timer);
  }, [rest]);
  return [rest, setRest] as const;
}
