import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, type Ref } from 'react';
import type { Action } from '@/network/wire/action';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { dispatch } from '@/platform/storeRef';
import { useAnimatedContentControl } from '@/serverPages/pages/animated/pageContexts';
import { setHomeQrIntentContext, UserIntent } from '@/serverPages/pages/fetch/HomeIntentSlice';
import { QRScannerCamera, type QRScannerHandle } from '../QRScannerCamera';
import {
  deviceCamBlockedEvent,
  deviceCamDeniedEvent,
  deviceCamGratedEvent,
  onQRDetectionFailedEvent,
  tapToScanEvent,
  TapToScanClicked,
} from '../scannerEvents';
import { useAutomaticCameraRequest } from '../useAutomaticCameraRequest';
import { CAMERA_RELEASE_TIME, QrFailureReason, useQRScanner } from '../useQRScanner';
import { useScannerRoute } from '../useScannerRoute';
import { useScanRouting } from '../useScanRouting';
import { PillComponent } from './PillComponent';
import { ScanObstacleSheets, type ScanObstacle } from './ScanObstacleSheets';
import { useCameraRules, useCardCamera, useIntentOfCard } from './useCardCamera';

/** Lets the card control its camera. */
export interface HomeCardCameraHandle {
  tapToScan: (clicked: TapToScanClicked) => void;
  openGallery: () => void;
  toggleTorch: () => void;
}

interface Props {
  ref: Ref<HomeCardCameraHandle>;
  successAction?: Action;
  /** Called when the live picture appears or disappears. */
  onLiveChange: (isLive: boolean) => void;
}

/** The camera inside the card. It also opens the full-screen scanner and the gallery. */
export function HomeCardCamera({ ref, successAction, onLiveChange }: Props) {
  const camera = useRef<QRScannerHandle>(null);
  const readingPictureRef = useRef(false);
  const [isStreaming, setStreaming] = useState(false);
  const [obstacle, setObstacle] = useState<ScanObstacle>();
  const cardCamera = useCardCamera();
  const { isAppInFront, isCameraOpen, closeCamera } = cardCamera;

  const { routeScannedQr } = useScanRouting({ successAction, isCameraOpen, closeCamera });
  const rejectCode = (reason: QrFailureReason = QrFailureReason.UNRECOGNIZED_FORMAT) => {
    closeCamera();
    setObstacle(reason);
    onQRDetectionFailedEvent();
  };
  const { isScannerVisible, showScanner, openGallery } = useQRScanner(
    routeScannedQr,
    rejectCode,
    closeCamera,
    (path) => {
      readingPictureRef.current = true;
      camera.current?.processImageFromPath(path);
    },
  );
  const gallery = useOpenGallery(openGallery);
  const openScanner = (delay?: number) => {
    closeCamera();
    // An open gallery would cover the button that was tapped. If its call still runs, the phone
    // must have lost it.
    gallery.giveUp();
    showScanner(delay);
  };
  const { hasPermission, tapToScan } = useTapToScan(openScanner, setObstacle);
  useScannerPill(() => tapToScan(TapToScanClicked.COMPRESSED_SCANNER));
  const isKeptClosed = useScannerRoute({ isAppInFront, openScanner });
  const isCovered = isScannerVisible || obstacle !== undefined;
  useCameraRules(cardCamera, {
    hasPermission,
    isCovered,
    isKeptClosed,
    isGalleryOpen: gallery.isOpen,
    readingPictureRef,
  });

  const intent = useIntentOfCard(isAppInFront);
  // The full-screen scanner has its own camera view. If both ran, both would read the same code.
  const showCamera = isCameraOpen && intent === UserIntent.UPI && !isCovered;
  const isLive = showCamera && isStreaming;
  useEffect(() => onLiveChange(isLive), [isLive, onLiveChange]);

  useImperativeHandle(ref, () => ({
    tapToScan,
    openGallery: () => {
      // On iOS, the camera would go on behind the gallery, and a code in view would open a payment.
      closeCamera();
      gallery.open();
    },
    toggleTorch: () => camera.current?.onToggleTorch(),
  }));

  return (
    <>
      <QRScannerCamera
        ref={camera}
        isHalfCamera
        showCamera={showCamera}
        hasCameraPermission={hasPermission}
        isFullScreenScannerOpen={isScannerVisible}
        onPreviewStateChange={setStreaming}
        onQrDetected={(text, source) => {
          readingPictureRef.current = false;
          routeScannedQr(text, source);
        }}
        onQrDetectionFailed={() => {
          readingPictureRef.current = false;
          rejectCode();
        }}
      />
      <ScanObstacleSheets obstacle={obstacle} onClose={() => setObstacle(undefined)} />
    </>
  );
}

/** Opens the gallery, and knows whether the app is still waiting for the chosen picture. */
function useOpenGallery(openGallery: () => Promise<void>) {
  // After a double tap, the phone may end one of the two calls at once while the gallery stays
  // open.
  const [calls, setCalls] = useState<readonly symbol[]>([]);
  return {
    isOpen: calls.length > 0,
    open: () => {
      const call = Symbol('gallery');
      setCalls((others) => [...others, call]);
      void openGallery().then(() => setCalls((all) => all.filter((each) => each !== call)));
    },
    giveUp: () => setCalls([]),
  };
}

/**
 * Opens the full-screen scanner after a tap. If needed, it asks for the camera permission first.
 */
function useTapToScan(
  openScanner: (delay?: number) => void,
  setObstacle: (obstacle?: ScanObstacle) => void,
) {
  const [isStatusRead, setStatusRead] = useState(false);
  const opensAfterGrant = useRef(false);

  const { hasPermission, requestPermission } = usePermissionHandler(
    'CAMERA',
    {
      blocked: () => {
        deviceCamBlockedEvent();
        setObstacle('CAMERA_BLOCKED');
      },
      denied: deviceCamDeniedEvent,
      granted: () => {
        deviceCamGratedEvent();
        setObstacle(undefined);
        if (opensAfterGrant.current) {
          opensAfterGrant.current = false;
          openScanner();
        }
      },
    },
    undefined,
    () => setStatusRead(true),
  );
  useAutomaticCameraRequest({ hasPermission, isStatusRead, request: requestPermission });

  const tapToScan = (clicked: TapToScanClicked) => {
    dispatch(setHomeQrIntentContext(UserIntent.UPI));
    tapToScanEvent(clicked);
    if (hasPermission) {
      openScanner(CAMERA_RELEASE_TIME);
    } else {
      opensAfterGrant.current = true;
      requestPermission();
    }
  };
  return { hasPermission, tapToScan };
}

/** Adds the pill to the page. It appears once the card has been scrolled away. */
function useScannerPill(onTap: () => void): void {
  const { setComponent, setProps } = useAnimatedContentControl();
  const tap = useEffectEvent(onTap);
  useEffect(() => {
    // This function must never change: a new one renders this card again, which would create the
    // next.
    setProps({ tapToScan: () => tap() });
    return setComponent(PillComponent);
  }, [setComponent, setProps]);
}
