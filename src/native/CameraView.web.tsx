import { useEffect, useEffectEvent, useRef, useSyncExternalStore, type CSSProperties } from 'react';
import { useCameraControls } from './cameraControls';
import type { CameraViewProps } from './contracts/scanner';
import { readPictureCode, watchForCodes } from './readCodes';
import { useTorchLight } from './simulated/cameraLights';
import { openCamera } from './simulated/computerCamera';
import { qrScannerModule } from './simulated/modules/scanner';
import { loadPicture } from './simulated/pictures';

/** Shows the live picture of the simulated phone's camera in the browser. */
export function CameraView(props: CameraViewProps) {
  const controls = useCameraControls(props, readPicture);
  const { isRunning, isStreaming, isTorchOn, setHasPicture } = controls;
  const isComputerCamera = useSyncExternalStore(
    qrScannerModule.whenChanged,
    () => qrScannerModule.state.inView === 'computerCamera',
  );
  const video = useRef<HTMLVideoElement>(null);
  useTorchLight(isTorchOn);

  const fail = useEffectEvent((error: unknown) =>
    props.onCameraStartFailed({ errorMessage: String(error) }),
  );
  useEffect(() => {
    if (!isRunning || !video.current) {
      return undefined;
    }
    const stop = showCamera(video.current, () => setHasPicture(true), fail);
    return () => {
      setHasPicture(false);
      stop();
    };
    // `isComputerCamera` is a dependency because the other camera has another stream.
  }, [isRunning, isComputerCamera, setHasPicture]);

  const seeCode = useEffectEvent(controls.seeCode);
  useEffect(
    () => (isStreaming && video.current ? watchForCodes(video.current, seeCode) : undefined),
    [isStreaming],
  );

  useEffect(() => {
    const film = video.current?.srcObject;
    if (!isTorchOn || !(film instanceof MediaStream)) {
      return undefined;
    }
    lightTorch(film, true);
    return () => lightTorch(film, false);
  }, [isTorchOn]);

  return (
    <video
      ref={video}
      aria-label="Camera"
      muted
      playsInline
      style={filling}
      onEnded={() => setHasPicture(false)}
    />
  );
}

const filling: CSSProperties = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  objectFit: 'cover',
};

const readPicture = async (path: string) => readPictureCode(await loadPicture(path));

/**
 * Opens the camera and shows its stream, until the returned function is called. If that happens
 * before the camera has opened, it is closed as soon as it opens.
 */
function showCamera(
  video: HTMLVideoElement,
  hasStarted: () => void,
  hasFailed: (error: unknown) => void,
): () => void {
  let isWanted = true;
  let close = () => {};

  async function start() {
    const camera = await openCamera();
    if (!isWanted) {
      camera.close();
      return;
    }
    close = camera.close;
    video.srcObject = camera.stream;
    await video.play();
    if (isWanted) {
      hasStarted();
    }
  }

  function stop() {
    isWanted = false;
    close();
    video.srcObject = null;
  }

  start().catch((error: unknown) => {
    if (isWanted) {
      stop();
      hasFailed(error);
    }
  });
  return stop;
}

/** Turns the torch on or off, if the computer has one that a web page may control. */
function lightTorch(stream: MediaStream, torch: boolean): void {
  for (const track of stream.getVideoTracks()) {
    if ('torch' in track.getCapabilities()) {
      track.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] }).catch(() => {});
    }
  }
}
