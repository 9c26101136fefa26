import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { useCameraControls } from '../cameraControls';
import type { CameraViewProps } from '../contracts/scanner';
import { turnOnCamera, useTorchLight } from './cameraLights';
import { qrScannerModule } from './modules/scanner';
import { codeIn } from './pictures';

/**
 * The camera view of unit tests. It draws nothing, and does what a real one does: it streams while
 * it is mounted and not paused, and tells of a code in view once, until it is resumed. Tests choose
 * what it sees, and read whether it is on, in the state of `phone.modules.QRScannerModule`. A
 * picture with the path "code:TEXT" shows the code of that text; any other shows none.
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
