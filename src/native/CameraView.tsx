import { CameraView as ExpoCamera, scanFromURLAsync } from 'expo-camera';
import { useEffect, useRef } from 'react';
import { Platform, StyleSheet } from 'react-native';
import { useCameraControls } from './cameraControls';
import type { CameraViewProps } from './contracts/scanner';

const isIOS = Platform.OS === 'ios';

/** The camera's live picture, on a phone. */
export function CameraView(props: CameraViewProps) {
  const { isRunning, ...live } = useCameraControls(props, readPicture);
  // Android has no other way to turn the camera off.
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
        // An iPhone says so after a failure too; on Android a later attempt has succeeded.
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

/** Android's `data` is a form for people, which may leave parts of the text out. */
function textOf({ data, raw }: { data: string; raw?: string }): string {
  return raw ?? data;
}
