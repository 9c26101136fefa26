import {
  GRAVITY_SENSOR_EVENT,
  SCANNER_STATE_EVENT,
  type ScannerOpening,
} from '@/native/contracts/scanner';
import { defineModule } from '../defineModule';

export const qrScannerModule = defineModule('QRScannerModule', {
  run: { opening: null as ScannerOpening },
  calls: (module) => ({
    showQRScanner: async (enableReportScan, reportScanInterval) => {
      if (!module.state.opening) {
        module.change({ opening: { enableReportScan, reportScanInterval } });
      }
    },
    hideQRScanner: async () => module.change({ opening: null }),
    isQRScannerVisible: async () => module.state.opening !== null,
    openGallery: async () => {
      const { path } = await imagePicker.calls.openImagePicker({
        width: 300,
        height: 300,
        cropping: false,
      });
      module.raise('onUriResolved', { uri: path });
    },
    report: async (event, payload) => {
      if (event === 'onScanBackPress') {
        module.change({ opening: null });
      }
      module.raise(event, payload);
    },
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
