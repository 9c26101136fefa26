import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { useCameraControls } from '../cameraControls';
import type { CameraViewProps } from '../contracts/scanner';
import { turnOnCamera, useTorchLight } from './cameraLights';
import { qrScannerModule } from './modules/scanner';
import { codeIn } from './pictures';

/**
 * The camera view in unit tests. It draws nothing, but behaves like a real one: the camera is on
 * while the view is mounted and not paused, and only one code is reported until it is resumed. The
 * state of `phone.modules.QRScannerModule` tells whether the camera is on, and tests set there what
 * it sees. A picture with the path "code:TEXT" contains a code with that text. All other pictures
 * contain none.
 */
export function CameraView(props: CameraViewProps) {
  const controls = useCameraControls(props, readPicture);
  const { isRunning, isTorchOn, isStreaming, setHasPicture, watch } = controls;
  const text = useSyncExternalStore(qrScannerModule.whenChanged, textInView);
  useTorchLight(isTorchOn);

  const fail = useEffectEvent(() => props.onCameraStartFailed({ errorMessage: 'Out of order' }));
  useEffect(() => {
    if (!isRunning) {
      return undefined;
    }
    if (qrScannerModule.state.isCameraBroken) {
      fail();
      return undefined;
    }
    const turnOff = turnOnCamera();
    setHasPicture(true);
    return () => {
      setHasPicture(false);
      turnOff();
    };
  }, [isRunning, setHasPicture]);

  const seeCode = useEffectEvent(controls.seeCode);
  useEffect(() => {
    if (isStreaming && text) {
      seeCode(text);
    }
  }, [isStreaming, text, watch]);

  return null;
}

function textInView(): string {
  const { inView, code, picture } = qrScannerModule.state;
  return { code, picture: codeIn(picture), nothing: '', computerCamera: '' }[inView];
}

const readPicture = async (path: string) => codeIn(path);
