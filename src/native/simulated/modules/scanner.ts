import {
  GRAVITY_SENSOR_EVENT,
  SCANNER_STATE_EVENT,
  type ScannerOpening,
} from '@/native/contracts/scanner';
import { scannerCalls } from '@/native/scannerCalls';
import { defineModule } from '../defineModule';

/**
 * The full-screen scanner, and the phone's camera for all views that show its picture. A code comes
 * into view by `phone.modules.QRScannerModule.change({ inView: 'code', code: 'upi://pay?pa=…' })`.
 */
export const qrScannerModule = defineModule('QRScannerModule', {
  kept: {
    inView: 'nothing' as 'nothing' | 'code' | 'picture' | 'computerCamera',
    /** The text of the code. */
    code: '',
    /** The path of the picture. */
    picture: '',
    /** The camera doesn't start; one that is on stays so. */
    isCameraBroken: false,
  },
  run: {
    opening: null as ScannerOpening,
    /** Views with a live picture: never more than one. */
    liveCameras: 0,
    isTorchOn: false,
  },
  calls: (module) =>
    scannerCalls({
      opening: () => module.state.opening,
      setOpening: (opening) => module.change({ opening }),
      raise: module.raise,
      pickPicture: () =>
        imagePicker.calls.openImagePicker({ width: 300, height: 300, cropping: false }),
    }),
  standing: { [SCANNER_STATE_EVENT]: ({ opening }) => opening },
});

export const imagePicker = defineModule('ImagePicker', {
  calls: () => ({
    openImagePicker: async () => {
      throw new Error('User cancelled image selection');
    },
  }),
});

export const gravitySensorModule = defineModule('GravitySensorModule', {
  kept: { isUpright: false },
  run: { isRunning: false },
  calls: (module) => ({
    initialise: async () => undefined,
    startUpdates: async () => module.change({ isRunning: true }),
    stopUpdates: async () => module.change({ isRunning: false }),
  }),
});

gravitySensorModule.whenChanged(({ state: { isRunning, isUpright }, before }) => {
  if (isRunning && isUpright !== before.isUpright) {
    gravitySensorModule.raise(GRAVITY_SENSOR_EVENT, { isVertical: isUpright });
  }
});
