import { CameraView as ExpoCamera, scanFromURLAsync } from 'expo-camera';
import { useEffect, useRef } from 'react';
import { Platform, StyleSheet } from 'react-native';
import { useCameraControls } from './cameraControls';
import type { CameraViewProps } from './contracts/scanner';

const isIOS = Platform.OS === 'ios';

/** Shows the live picture of a phone's camera. */
export function CameraView(props: CameraViewProps) {
  const { isRunning, ...live } = useCameraControls(props, readPicture);
  // On Android, the camera can only be turned off by unmounting its view.
  return isRunning && <LiveCamera {...live} onStartFailed={props.onCameraStartFailed} />;
}

type Controls = Pick<
  ReturnType<typeof useCameraControls>,
  'isTorchOn' | 'setHasPicture' | 'seeCode'
>;

interface LiveCameraProps extends Controls {
  onStartFailed: CameraViewProps['onCameraStartFailed'];
}

function LiveCamera({ isTorchOn, setHasPicture, seeCode, onStartFailed }: LiveCameraProps) {
  const hasFailed = useRef(false);
  useEffect(() => () => setHasPicture(false), [setHasPicture]);

  return (
    <ExpoCamera
      style={StyleSheet.absoluteFill}
      enableTorch={isTorchOn}
      barcodeScannerSettings={qrCodes}
      onCameraReady={() => {
        // On iOS, the library also calls this after a failure. On Android, a call after a failure
        // means that a later attempt has succeeded.
        if (!isIOS || !hasFailed.current) {
          setHasPicture(true);
        }
      }}
      onMountError={({ message }) => {
        hasFailed.current = true;
        onStartFailed({ errorMessage: message });
      }}
      onBarcodeScanned={(code) => seeCode(textOf(code))}
    />
  );
}

const qrCodes = { barcodeTypes: ['qr' as const] };

async function readPicture(path: string): Promise<string> {
  const [code] = await scanFromURLAsync(path, ['qr']);
  return code ? textOf(code) : '';
}

/** On Android, `data` is a text for display, which may lack parts of the code's text. */
function textOf({ data, raw }: { data: string; raw?: string }): string {
  return raw ?? data;
}
