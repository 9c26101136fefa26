/*
 * Shows a camera over the whole screen and turns what it reads into events of `QRScannerModule`.
 * The camera is meant to run while the app is in front and no picture is being chosen, and a
 * layout effect passes each change of that condition to it through the ref. Codes from the camera,
 * codes in pictures and files without a code all end in `reportCode`, which classifies the text
 * and hands it to `report`. The view keeps no result of its own, so whether the scanner closes
 * after a code is decided elsewhere.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { CameraView } from '@/native/CameraView';
import type { CameraViewHandle, ScannerEvents, ScannerOpening } from '@/native/contracts/scanner';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { useAppState } from '@/platform/system/useAppState';
import { getQrType, type QRScanSource } from '@/platform/text/paymentTexts';
import { usePicturePicker } from './usePicturePicker';
import { CameraFailureNotice, useCameraFailure, Viewfinder } from './Viewfinder';

type Props = NonNullable<ScannerOpening> & { onBack: () => void };

/** The full-screen scanner. It reports by events, to which the page that opened it listens. */
export function FullScreenScannerView({ enableReportScan, reportScanInterval, onBack }: Props) {
  const camera = useRef<CameraViewHandle>(null);
  const { isAppFocused } = useAppState();
  const [isPicking, setPicking] = useState(false);
  const [isStreaming, setStreaming] = useState(false);
  const isRunning = isAppFocused && !isPicking;
  // The condition is true only while a picture is expected but doesn't arrive. A pause for the
  // gallery or the background makes `isRunning` false, so it doesn't count as a failure.
  const [hasFailed, setFailed] = useCameraFailure(isRunning && !isStreaming);

  // React sets the ref before it runs layout effects, so the camera can already be reached in the
  // first run. Later runs happen only when `isRunning` changes.
  useLayoutEffect(() => {
    if (isRunning) {
      camera.current?.resumeCamera();
    } else {
      camera.current?.pauseCamera();
    }
  }, [isRunning]);

  const { pickPicture } = usePicturePicker({
    // The camera stays off, because it may see another code than the one in the chosen picture.
    onPicture: (path) => camera.current?.processImageFromGallery(path),
    // A file that isn't a picture is reported just like a picture without a code: with an empty
    // text.
    onOtherFile: () => reportCode('', 'GALLERY'),
    // The only outcome that clears `isPicking`. The effect above then resumes the camera, provided
    // that the app is in front.
    onNothing: () => setPicking(false),
  });

  return (
    <>
      <Viewfinder
        isOverlay={!isStreaming}
        onBack={onBack}
        onTorch={() => camera.current?.toggleTorch()}
        onGallery={() => {
          // Comes before the gallery opens, so the camera goes off even if the app keeps its focus
          // meanwhile.
          setPicking(true);
          void pickPicture();
        }}
      >
        <CameraView
          ref={camera}
          uriToMatch={ANY_TEXT}
          onPreviewStateChange={(event) => setStreaming(event.isStreaming)}
          onQrDetected={({ displayValue, source }) => reportCode(displayValue, source)}
          onQrRejected={() => reportCode('', 'GALLERY')}
          onCameraStartFailed={({ errorMessage }) => {
            setFailed(true);
            report('onEvent', { event: 'camera_start_failed', reason: errorMessage });
          }}
          onTorchChange={() => undefined}
        />
      </Viewfinder>
      {hasFailed && <CameraFailureNotice />}
      {enableReportScan && (
        <ProblemButton
          delay={reportScanInterval}
          onPress={() => report('onEvent', { event: 'scan_problem_reported', isStreaming })}
        />
      )}
    </>
  );
}

/** Appears when the scanner has been open for `delay` milliseconds. */
function ProblemButton({ delay, onPress }: { delay: number; onPress: () => void }) {
  // 'early' draws nothing, 'offered' can be tapped, and 'reported' thanks the user and disables
  // the button, so a second tap sends nothing.
  const [stage, setStage] = useState<'early' | 'offered' | 'reported'>('early');
  const { insets } = usePlatformSafeArea();
  useEffect(() => {
    const timer = setTimeout(() => setStage('offered'), delay);
    // Without this, a scanner closed before `delay` has passed would leave its timer running.
    return () => clearTimeout(timer);
  }, [delay]);

  return (
    stage !== 'early' && (
      <View style={[styles.foot, { bottom: 24 + insets.bottom }]}>
        <TesselButton
          value={{
            title: stage === 'offered' ? 'Report a problem' : 'Thank you for telling us',
            buttonViewType: 'OUTLINE',
            buttonColor: 'rgba(0, 0, 0, 0.4)',
            buttonTextColor: '#FFFFFF',
          }}
          isDisabled={stage === 'reported'}
          onClick={() => {
            setStage('reported');
            onPress();
          }}
        />
      </View>
    )
  );
}

/**
 * Makes the camera accept every text. `reportCode` finds out whether it is a payment code, and can
 * report the texts of other codes too.
 */
const ANY_TEXT = JSON.stringify(['']);

/** `displayValue` is empty for a picture without a code. */
function reportCode(displayValue: string, source: QRScanSource): void {
  // For a text that isn't recognised, `scannedQr` is undefined, but `displayValue` still carries
  // the text, so a listener must check `result` before it treats the text as a payment code.
  const result = getQrType(displayValue) !== undefined;
  report('onQrCodeScannedResult', {
    result,
    scannedQr: result ? displayValue : undefined,
    source,
    displayValue,
  });
}

/**
 * `Name` ties the payload to the event, so a payload that belongs to another event doesn't
 * compile. Callers don't wait for the native side.
 */
function report<Name extends keyof ScannerEvents>(event: Name, payload: ScannerEvents[Name]): void {
  unawaited(() => nativeModule('QRScannerModule').report(event, payload));
}

const styles = StyleSheet.create({
  foot: { position: 'absolute', left: 24, right: 24 },
});
