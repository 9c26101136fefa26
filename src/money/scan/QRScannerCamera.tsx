import { useIsFocused } from '@react-navigation/native';
import {
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  type Ref,
  type RefObject,
} from 'react';
import { StyleSheet, useWindowDimensions, Vibration, View } from 'react-native';
import type { CameraViewHandle } from '@/native/contracts/scanner';
import { canGoBack, goBack, navigateToHomepage } from '@/navigation/navigationService';
import { CustomCrashlyticsLogger } from '@/platform/analytics/analyticsServices';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { MountTrackUtil } from '@/platform/analytics/TimeTracker';
import { newId, now } from '@/platform/chance';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { isIOS } from '@/platform/system/platform';
import type { QRScanSource } from '@/platform/text/paymentTexts';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { settingsCard } from './scanErrorCards';
import { Scanner } from './Scanner';
import { usePicturePicker } from './usePicturePicker';
import { Viewfinder } from './Viewfinder';

/** What the host of a camera screen can do there. */
export interface QRScannerHandle {
  /** Lets the user pick a picture with a code. */
  onGalleryPress: () => void;
  onToggleTorch: () => void;
  /** Reads the code in a picture; the host hears it like any other. */
  processImageFromPath: (path: string) => void;
  /** Shows the way to the system's settings. */
  showPermissionBottomSheet: () => void;
}

export interface QRScannerCameraProps {
  ref?: Ref<QRScannerHandle>;
  /** Whether the camera runs; absent where no host decides on it. */
  showCamera?: boolean;
  /** Inside a page, as large as its place there; otherwise full-screen, with a bar of its own. */
  isHalfCamera?: boolean;
  hasCameraPermission: boolean;
  /** The user scans with another camera by now. */
  isReplaced?: boolean;
  onPreviewStateChange?: (isStreaming: boolean) => void;
  onQrDetected: (text: string, source: QRScanSource) => void;
  onQrDetectionFailed: () => void;
  /** In place of going back. */
  onBackPress?: () => void;
}

/** The camera that reads codes for a page. */
export function QRScannerCamera({
  ref,
  showCamera,
  isHalfCamera,
  hasCameraPermission,
  isReplaced = false,
  onPreviewStateChange,
  onQrDetected,
  onQrDetectionFailed,
  onBackPress,
}: QRScannerCameraProps) {
  const isOnline = useInternetConnectionStatus();
  const window = useWindowDimensions();
  const [isCovered, setCovered] = useState(true);
  const [isSettingsSheetOpen, setSettingsSheetOpen] = useState(false);
  const camera = useRef<CameraViewHandle>(null);
  const pause = (caller: Caller) => moveCamera(camera.current, 'pause', caller);

  // A large picture takes a while to be read. Who has gone on by then expects no payment.
  const isAwaited = useIsFocused() && !isReplaced;

  function detect(text: string, source: QRScanSource) {
    if (!isAwaited) {
      return;
    }
    if (isOnline) {
      Vibration.vibrate(100);
      pause('onQrDetected');
    } else {
      // A new home page would see the same code at once, and open another one.
      leave({ closeCamera: true });
    }
    onQrDetected(text, source);
  }

  function reject() {
    if (!isAwaited) {
      return;
    }
    pause('onQrDetectionFailed');
    Vibration.vibrate(200);
    onQrDetectionFailed();
  }

  function leave({ closeCamera }: { closeCamera?: boolean } = {}) {
    const close = onBackPress ?? (canGoBack() ? goBack : undefined);
    if (!close) {
      navigateToHomepage(closeCamera);
      return;
    }
    if (showCamera === undefined) {
      pause('handleBackAction-onGoBack');
    }
    setCovered(true);
    close();
  }

  const toggleTorch = () => camera.current?.toggleTorch();
  const processImage = (path: string) => path && camera.current?.processImageFromGallery(path);

  const { pickPicture, isPicking } = usePicturePicker({
    onPicture: processImage,
    onOtherFile: reject,
    // The host may have closed the camera meanwhile.
    onNothing: () => showCamera !== false && moveCamera(camera.current, 'resume', 'ImagePicker'),
  });
  useRunningCamera({ camera, showCamera, isMounted: hasCameraPermission, isPicking });
  useEffect(reportMount, []);
  const askForPictures = usePicturePermission(setSettingsSheetOpen);
  async function openGallery() {
    pause('onGalleryPress');
    reportClick('UploadQRClicked', 'NA', 'Head_Widget');
    await askForPictures();
    await pickPicture();
  }

  useImperativeHandle(ref, () => ({
    onGalleryPress: () => void openGallery(),
    onToggleTorch: toggleTorch,
    processImageFromPath: processImage,
    showPermissionBottomSheet: () => setSettingsSheetOpen(true),
  }));

  const closeSettingsSheet = () => setSettingsSheetOpen(false);
  const picture = hasCameraPermission && (
    <Scanner
      ref={camera}
      onQrDetected={detect}
      onQRDetectionFailed={reject}
      onPreviewStateChange={(isStreaming) => {
        onPreviewStateChange?.(isStreaming);
        setCovered(!isStreaming);
      }}
      isTorchOn={(isOn) =>
        reportClick('FlashLightClicked', isOn ? 'On' : 'Off', 'Head_Widget', 'Bottomsheet_Widget')
      }
    />
  );
  return (
    <View style={[styles.place, { width: window.width, height: window.height }]}>
      {isHalfCamera ? (
        picture
      ) : (
        <Viewfinder
          isOverlay={isCovered}
          onBack={() => {
            reportClick('BackClicked', 'NA', 'Head_Widget');
            leave();
          }}
          onTorch={toggleTorch}
          onGallery={() => void openGallery()}
        >
          {picture}
        </Viewfinder>
      )}
      <ErrorCardSheet
        isVisible={isSettingsSheetOpen}
        onClose={closeSettingsSheet}
        card={settingsCard(closeSettingsSheet)}
      />
    </View>
  );
}

interface RunningCamera {
  camera: RefObject<CameraViewHandle | null>;
  showCamera: boolean | undefined;
  isMounted: boolean;
  isPicking: () => boolean;
}

/** Runs the camera while the host wants it, also one that is mounted later than the host's wish. */
function useRunningCamera({ camera, showCamera, isMounted, isPicking }: RunningCamera): void {
  const followHost = useEffectEvent(() => {
    // The app may be in front again before it knows what was picked: that counts, not what is in view.
    if (showCamera === undefined || (showCamera && isPicking())) {
      return;
    }
    moveCamera(camera.current, showCamera ? 'resume' : 'pause', 'props.showCamera-UseEffect');
  });
  // Before the view's own effects, so that a camera which isn't wanted never starts.
  useLayoutEffect(() => {
    if (isMounted) {
      followHost();
    }
  }, [showCamera, isMounted]);

  const isFocused = useIsFocused();
  const followFocus = useEffectEvent(() => {
    if (isFocused && showCamera !== false) {
      camera.current?.resumeCamera();
    } else {
      camera.current?.pauseCamera();
    }
  });
  useEffect(() => {
    if (isIOS) {
      followFocus();
    }
  }, [isFocused]);
}

/** Asks once more for a permission that is missing; its answer holds nothing up. */
function usePicturePermission(showSettingsSheet: (isShown: boolean) => void) {
  const answer = (isSheetShown: boolean, cv?: 'allow' | 'deny') => () => {
    showSettingsSheet(isSheetShown);
    if (cv) {
      reportClick('allowFilesPermission', cv, 'Bottomsheet_Widget');
    }
  };
  const { hasPermission, waitForPermission } = usePermissionHandler('READ_MEDIA_IMAGES', {
    granted: answer(false, 'allow'),
    blocked: answer(true, 'deny'),
    denied: answer(false, 'deny'),
    limited: answer(false),
    unavailable: answer(false),
  });
  return async () => {
    if (!hasPermission) {
      await waitForPermission();
    }
  };
}

/** The steps that pause or resume the camera, as crash reports name them. */
type Caller =
  | 'onGalleryPress'
  | 'ImagePicker'
  | 'handleBackAction-onGoBack'
  | 'props.showCamera-UseEffect'
  | 'onQrDetected'
  | 'onQrDetectionFailed';

function moveCamera(camera: CameraViewHandle | null, step: 'pause' | 'resume', caller: Caller) {
  if (!camera) {
    return;
  }
  camera[`${step}Camera`]();
  CustomCrashlyticsLogger.logError(
    `${step.toUpperCase()}_CAMERA_TRIGGERED`,
    `${step} called from: ${caller}`,
    `timestamp: ${now()}`,
  );
}

function reportMount(): void {
  const isFirstTimeMount =
    MountTrackUtil.getInstance().fetchAndUpdateIsFirstMount('SCAN_AND_PAY_MOUNT');
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.APP_PERF,
      eventName: EVENT_TYPE.SCAN_AND_PAY_RENDER,
      params: { isFirstTimeMount },
    },
    ['Relic'],
  );
}

function reportClick(
  ck: 'UploadQRClicked' | 'BackClicked' | 'FlashLightClicked' | 'allowFilesPermission',
  cv: string,
  wn: 'Head_Widget' | 'Bottomsheet_Widget',
  idPrefix = wn,
): void {
  const en = `${ck}_wd_it`;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName: en,
      params: { en, pn: 'EnterAmount', iid: `${idPrefix}-${newId()}`, ck, cv, wn },
    },
    ['Vurorov', 'Relic'],
  );
}

const styles = StyleSheet.create({
  // A host's box may be smaller than the window; one without a size of its own takes the window's.
  place: { maxWidth: '100%', maxHeight: '100%' },
});
