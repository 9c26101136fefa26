import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, type Ref } from 'react';
import { useSelector } from 'react-redux';
import type { Action } from '@/network/wire/action';
import {
  useAnimatedContentControl,
  useAnimatedMultiWidgetScroll,
} from '@/pages/animated/pageServices';
import {
  selectHomeQRIntentState,
  setHomeQrIntentContext,
  UserIntent,
} from '@/pages/fetch/HomeIntentSlice';
import { now } from '@/platform/chance';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { dispatch } from '@/platform/storeRef';
import { useAppState } from '@/platform/system/useAppState';
import { reportSensorEvent, useGravitySensor, useSensorAllowed } from '../gravitySensor';
import { QRScannerCamera, type QRScannerHandle } from '../QRScannerCamera';
import { useAutomaticCameraRequest } from '../useAutomaticCameraRequest';
import { QrFailureReason, useQRScanner } from '../useQRScanner';
import { useScannerRoute } from '../useScannerRoute';
import { useScanRouting } from '../useScanRouting';
import {
  deviceCamBlockedEvent,
  deviceCamDeniedEvent,
  deviceCamGratedEvent,
  onQRDetectionFailedEvent,
  tapToScanEvent,
  TapToScanClicked,
} from './homeScannerEvents';
import { PillComponent } from './PillComponent';
import { ScannerSheets, type ScanObstacle } from './ScannerSheets';

/** What the card asks of its scanner. */
export interface CardScannerHandle {
  tapToScan: (clicked: TapToScanClicked) => void;
  openGallery: () => void;
  toggleTorch: () => void;
}

interface Props {
  ref: Ref<CardScannerHandle>;
  successAction?: Action;
  /** Whether the live picture shows. */
  isLive: boolean;
  onLiveChange: (isLive: boolean) => void;
}

/** The card's own camera, and the way from the card to the full-screen scanner. */
export function CardScanner({ ref, successAction, isLive, onLiveChange }: Props) {
  const camera = useRef<QRScannerHandle>(null);
  const [isStreaming, setStreaming] = useState(false);
  const [obstacle, setObstacle] = useState<ScanObstacle>();
  const { isAppFocused } = useAppState();
  const isFocused = useIsFocused();
  const { isCameraOpen, openCamera, closeCamera } = useCardCamera(isFocused && isAppFocused);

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
    // A large picture takes a while to come: a code in view may have opened its page by then.
    (path) => isFocused && camera.current?.processImageFromPath(path),
  );
  const { hasPermission, tapToScan } = useTapToScan({
    closeCamera,
    showScanner,
    onBlocked: () => setObstacle('CAMERA_BLOCKED'),
  });
  useScannerPill(() => tapToScan(TapToScanClicked.COMPRESSED_SCANNER));
  useCameraRules({
    isAppFocused,
    hasPermission,
    // An open one would count as what has read the code of the full-screen scanner.
    openCamera: () => !isScannerVisible && openCamera(),
    closeCamera,
    showScanner,
  });

  const intent = useIntentOfCard(isAppFocused);
  // The full-screen scanner has a stream of its own: both would read the same code.
  const showCamera = isCameraOpen && intent === UserIntent.UPI && !isScannerVisible;
  const showsPicture = showCamera && isStreaming;
  const tellCard = useEffectEvent(onLiveChange);
  useEffect(() => tellCard(showsPicture), [showsPicture]);

  useImperativeHandle(ref, () => ({
    tapToScan,
    openGallery: () => {
      // On iOS it runs on behind the photos, and a code in view would open a payment.
      closeCamera();
      openGallery();
    },
    toggleTorch: () => camera.current?.onToggleTorch(),
  }));

  return (
    <>
      <QRScannerCamera
        ref={camera}
        isHalfCamera
        isOverlay={!isLive}
        showCamera={showCamera}
        hasCameraPermission={hasPermission}
        onPreviewStateChange={setStreaming}
        onQrDetected={routeScannedQr}
        onQrDetectionFailed={() => rejectCode()}
      />
      <ScannerSheets obstacle={obstacle} onClose={() => setObstacle(undefined)} />
    </>
  );
}

const OPEN_TIME = 8000;

/** Closes by itself some time after it was last opened, or when nobody sees it any more. */
function useCardCamera(isInFront: boolean) {
  const [opening, setOpening] = useState<object>();
  if (opening && !isInFront) {
    setOpening(undefined);
  }
  useEffect(() => {
    if (!opening) {
      return undefined;
    }
    const timer = setTimeout(() => setOpening(undefined), OPEN_TIME);
    return () => clearTimeout(timer);
  }, [opening]);

  return {
    isCameraOpen: opening !== undefined,
    openCamera: () => setOpening({}),
    closeCamera: () => setOpening(undefined),
  };
}

/** What the user came for. The camera doesn't switch under their eyes when that changes. */
function useIntentOfCard(isAppFocused: boolean): string {
  const intent = useSelector(selectHomeQRIntentState);
  const [intentOfCard, setIntentOfCard] = useState(intent);
  if (!isAppFocused && intent !== intentOfCard) {
    setIntentOfCard(intent);
  }
  return intentOfCard;
}

interface ScannerSteps {
  closeCamera: () => void;
  showScanner: () => void;
}

/** Leaves the card's camera the time to close. */
const SCANNER_DELAY = 250;

/** Opens the full-screen scanner, for which the phone may have to ask the user first. */
function useTapToScan({
  closeCamera,
  showScanner,
  onBlocked,
}: ScannerSteps & { onBlocked: () => void }) {
  const [isStatusRead, setStatusRead] = useState(false);
  const [isScannerDue, setScannerDue] = useState(false);
  const opensAfterGrant = useRef(false);

  const { hasPermission, requestPermission } = usePermissionHandler(
    'CAMERA',
    {
      blocked: () => {
        deviceCamBlockedEvent();
        onBlocked();
      },
      denied: deviceCamDeniedEvent,
      granted: () => {
        deviceCamGratedEvent();
        if (opensAfterGrant.current) {
          opensAfterGrant.current = false;
          showScanner();
        }
      },
    },
    undefined,
    () => setStatusRead(true),
  );
  useAutomaticCameraRequest({ hasPermission, isStatusRead, request: requestPermission });

  const showDueScanner = useEffectEvent(() => {
    setScannerDue(false);
    showScanner();
  });
  useEffect(() => {
    if (!isScannerDue) {
      return undefined;
    }
    const timer = setTimeout(() => showDueScanner(), SCANNER_DELAY);
    return () => clearTimeout(timer);
  }, [isScannerDue]);

  const tapToScan = (clicked: TapToScanClicked) => {
    dispatch(setHomeQrIntentContext(UserIntent.UPI));
    tapToScanEvent(clicked);
    if (hasPermission) {
      closeCamera();
      setScannerDue(true);
    } else {
      opensAfterGrant.current = true;
      requestPermission();
    }
  };
  return { hasPermission, tapToScan };
}

/** Lays the pill over the page, which shows it once the card is scrolled away. */
function useScannerPill(onTap: () => void): void {
  const { setComponent, setProps } = useAnimatedContentControl();
  const tap = useEffectEvent(onTap);
  useEffect(() => {
    // One function for good: a new one would draw the page's widgets again.
    setProps({ tapToScan: () => tap() });
    return setComponent(PillComponent);
  }, [setComponent, setProps]);
}

/** A page that is scrolled further down keeps its camera closed. */
const MOST_SCROLLED = 5;
/** Sensors tell of one movement several times. */
const SENSOR_PAUSE = 100;

interface CameraRules extends ScannerSteps {
  isAppFocused: boolean;
  hasPermission: boolean;
  openCamera: () => void;
}

/** What opens and closes the card's camera, beside the user's taps. */
function useCameraRules({
  isAppFocused,
  hasPermission,
  openCamera,
  closeCamera,
  showScanner,
}: CameraRules): void {
  const isFocused = useIsFocused();
  const route = useScannerRoute();
  const { flatListRef, addScrollListener, addScrollBeginDragListener } =
    useAnimatedMultiWidgetScroll();
  const scrollOffset = useRef(0);
  const lastSensorEvent = useRef(0);

  const followApp = useEffectEvent(() => {
    if (!isAppFocused) {
      if (route.closeCamera) {
        route.takeBack('closeCamera');
      }
      return;
    }
    const isAtTop = scrollOffset.current <= MOST_SCROLLED;
    if (hasPermission && isFocused && isAtTop && !route.closeCamera) {
      openCamera();
    }
  });
  useEffect(() => followApp(), [isAppFocused, hasPermission]);

  const followRoute = useEffectEvent(() => {
    closeCamera();
    showScanner();
    route.takeBack('showScanner');
  });
  useEffect(() => {
    if (route.showScanner) {
      followRoute();
    }
  }, [route.showScanner]);

  const beginDrag = useEffectEvent(closeCamera);
  useEffect(() => {
    const listeners = [
      addScrollBeginDragListener(() => beginDrag()),
      addScrollListener(({ nativeEvent }) => {
        scrollOffset.current = nativeEvent.contentOffset.y;
      }),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, [addScrollBeginDragListener, addScrollListener]);

  useGravitySensor(useSensorAllowed(), (event) => {
    const time = now();
    if (time - lastSensorEvent.current < SENSOR_PAUSE) {
      return;
    }
    lastSensorEvent.current = time;
    reportSensorEvent(event);
    if (event.isVertical) {
      openCamera();
      flatListRef.current?.scrollToOffset({ offset: 0, animated: true });
    } else {
      closeCamera();
    }
  });
}
