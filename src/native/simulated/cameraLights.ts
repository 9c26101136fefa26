import { useEffect } from 'react';
import { qrScannerModule } from './modules/scanner';

/** Counts a camera as turned on until the returned function is called. */
export function turnOnCamera(): () => void {
  const count = (change: number) =>
    qrScannerModule.change({
      liveCameras: Math.max(0, qrScannerModule.state.liveCameras + change),
    });
  count(1);
  return () => count(-1);
}

export function useTorchLight(isTorchOn: boolean): void {
  useEffect(() => {
    if (!isTorchOn) {
      return undefined;
    }
    qrScannerModule.change({ isTorchOn: true });
    return () => qrScannerModule.change({ isTorchOn: false });
  }, [isTorchOn]);
}
