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
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { MountTrackUtil } from '@/platform/analytics/TimeTracker';
import { newId, now } from '@/platform/chance';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { isIOS } from '@/platform/system/platform';
import type { QRScanSource } from '@/platform/text/paymentTexts';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { settingsCard } from '@/serverPages/actions/errorScreens/settingsCard';
import { Scanner } from './Scanner';
import { usePicturePicker } from './usePicturePicker';
import { Viewfinder } from './Viewfinder';

/** Lets the parent control the camera. */
export interface QRScannerHandle {
  /** Lets the user choose a picture with a code. */
  onGalleryPress: () => void;
  onToggleTorch: () => void;
  /** Reads the code in a picture, and passes it on like a code from the camera. */
  processImageFromPath: (path: string) => void;
  /** Opens a sheet that leads to the system settings. */
  showPermissionBottomSheet: () => void;
}

export interface QRScannerCameraProps {
  ref?: Ref<QRScannerHandle>;
  /** Whether the camera runs. Without this prop, it runs whenever it can. */
  showCamera?: boolean;
  /**
   * Draws only the picture, for use inside a page. By default, it fills the screen and has buttons.
   */
  isHalfCamera?: boolean;
  hasCameraPermission: boolean;
  /** The user has gone on to the full-screen scanner, so codes from here no longer count. */
  isFullScreenScannerOpen?: boolean;
  onPreviewStateChange?: (isStreaming: boolean) => void;
  onQrDetected: (text: string, source: QRScanSource) => void;
  onQrDetectionFailed: () => void;
  /** Called instead of going back to the previous page. */
  onBackPress?: () => void;
}

/** The camera that reads codes for a page. */
export function QRScannerCamera({
  ref,
  showCamera,
  isHalfCamera,
  hasCameraPermission,
  isFullScreenScannerOpen = false,
  onPreviewStateChange,
  onQrDetected,
  onQrDetectionFailed,
  onBackPress,
}: QRScannerCameraProps) {
  const isOnline = useInternetConnectionStatus();
  const window = useWindowDimensions();
  const [isDimmed, setDimmed] = useState(true);
  const [isSettingsSheetOpen, setSettingsSheetOpen] = useState(false);
  const camera = useRef<CameraViewHandle>(null);
  const pause = (caller: Caller) => pauseOrResume(camera.current, 'pause', caller);

  function leave({ closeCamera }: { closeCamera?: boolean } = {}) {
    const close = onBackPress ?? (canGoBack() ? goBack : undefined);
    if (!close) {
      navigateToHomepage(closeCamera);
      return;
    }
    if (showCamera === undefined) {
      pause('handleBackAction-onGoBack');
    }
    setDimmed(true);
    close();
  }

  // Reading a large picture takes a while. If the user has gone on by then, no payment may open.
  const isResultWanted = useIsFocused() && !isFullScreenScannerOpen;

  function detect(text: string, source: QRScanSource) {
    if (!isResultWanted) {
      return;
    }
    if (isOnline) {
      Vibration.vibrate(100);
      pause('onQrDetected');
    } else {
      // With its camera on, a new home page would see the same code at once and open home again.
      leave({ closeCamera: true });
    }
    onQrDetected(text, source);
  }

  function reject() {
    if (!isResultWanted) {
      return;
    }
    pause('onQrDetectionFailed');
    Vibration.vibrate(200);
    onQrDetectionFailed();
  }

  const toggleTorch = () => camera.current?.toggleTorch();
  const processImage = (path: string) => path && camera.current?.processImageFromGallery(path);

  const { pickPicture, isPicking } = usePicturePicker({
    onPicture: processImage,
    onOtherFile: reject,
    // The parent may have turned the camera off in the meantime.
    onNothing: () => showCamera !== false && pauseOrResume(camera.current, 'resume', 'ImagePicker'),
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
        setDimmed(!isStreaming);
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
          isOverlay={isDimmed}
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

/** Runs the camera while `showCamera` is true, even if the camera is only mounted later. */
function useRunningCamera({ camera, showCamera, isMounted, isPicking }: RunningCamera): void {
  const followShowCamera = useEffectEvent(() => {
    // The app may be in front again before it gets the chosen picture. A code in view must not win.
    if (showCamera === undefined || (showCamera && isPicking())) {
      return;
    }
    pauseOrResume(camera.current, showCamera ? 'resume' : 'pause', 'props.showCamera-UseEffect');
  });
  // Layout effects run before the effects of the camera view, so an unwanted camera never starts.
  useLayoutEffect(() => {
    if (isMounted) {
      followShowCamera();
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

/**
 * Asks for the permission to read pictures if it's missing. The gallery opens even if it's refused.
 */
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

/** The places that pause or resume the camera, by their names in crash reports. */
type Caller =
  | 'onGalleryPress'
  | 'ImagePicker'
  | 'handleBackAction-onGoBack'
  | 'props.showCamera-UseEffect'
  | 'onQrDetected'
  | 'onQrDetectionFailed';

function pauseOrResume(camera: CameraViewHandle | null, step: 'pause' | 'resume', caller: Caller) {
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
  reportEvent('APP_PERF', EVENT_TYPE.SCAN_AND_PAY_RENDER, ['Relic'], { isFirstTimeMount });
}

function reportClick(
  ck: 'UploadQRClicked' | 'BackClicked' | 'FlashLightClicked' | 'allowFilesPermission',
  cv: string,
  wn: 'Head_Widget' | 'Bottomsheet_Widget',
  idPrefix = wn,
): void {
  const en = `${ck}_wd_it`;
  reportEvent('ACTION_CLICKED', en, ['Vurorov', 'Relic'], {
    en,
    pn: 'EnterAmount',
    iid: `${idPrefix}-${newId()}`,
    ck,
    cv,
    wn,
  });
}

const styles = StyleSheet.create({
  // The parent may be smaller than the window. If it has no size of its own, it gets the window's.
  place: { maxWidth: '100%', maxHeight: '100%' },
});
