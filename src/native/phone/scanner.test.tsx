import { act, render } from '@testing-library/react-native';
import { createRef } from 'react';
import { loadAs } from '@/testing/phoneVariants';
import type { CameraViewHandle } from '../contracts/scanner';
import { imagePicker, listenToScanner, qrScannerModule } from './scannerModules';

/** The last props of the library's view, or `undefined` while it isn't mounted. */
let mockCamera: Record<string, (event?: unknown) => void> | undefined;
const mockScan = jest.fn();
jest.mock('expo-camera', () => ({
  CameraView: (props: typeof mockCamera) => {
    const { useEffect } = jest.requireActual<typeof import('react')>('react');
    useEffect(() => {
      mockCamera = props;
      return () => {
        mockCamera = undefined;
      };
    });
    return null;
  },
  scanFromURLAsync: async (path: string) => mockScan(path),
}));

const mockLaunch = jest.fn();
jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: async () => mockLaunch() }));

async function openCamera(system: 'android' | 'ios') {
  const { CameraView } = loadAs(
    system,
    () => require('../CameraView') as typeof import('../CameraView'),
  );
  const ref = createRef<CameraViewHandle>();
  const heard: unknown[] = [];
  const hear = (event: unknown) => heard.push(event);
  await render(
    <CameraView
      ref={ref}
      uriToMatch='["upi://"]'
      onPreviewStateChange={hear}
      onQrDetected={hear}
      onQrRejected={hear}
      onCameraStartFailed={hear}
      onTorchChange={hear}
    />,
  );
  const raise = (event: string, payload?: unknown) =>
    act(async () => mockCamera?.[event]?.(payload));
  const give = (command: keyof CameraViewHandle, path = '') =>
    act(async () => ref.current?.[command](path));
  return { heard, raise, give };
}

test('pausing unmounts the camera and turns off its torch', async () => {
  const { heard, raise, give } = await openCamera('android');
  await raise('onCameraReady');
  await give('toggleTorch');
  expect(mockCamera).toMatchObject({ enableTorch: true });
  await give('pauseCamera');
  expect(mockCamera).toBeUndefined();
  await give('resumeCamera');
  expect(mockCamera).toMatchObject({ enableTorch: false });
  expect(heard).toEqual([
    { isStreaming: true },
    { isTorchOn: true },
    { isStreaming: false },
    { isTorchOn: false },
  ]);
});

test('a code is reported with its raw text, not with the text for display', async () => {
  const { heard, raise, give } = await openCamera('android');
  await raise('onBarcodeScanned', { data: 'shop', raw: 'upi://pay' });
  await raise('onBarcodeScanned', { data: 'shop', raw: 'upi://pay' });
  mockScan.mockReturnValueOnce([{ data: 'upi://iphone' }]).mockReturnValueOnce([]);
  await give('processImageFromGallery', 'file:///code.png');
  await give('processImageFromGallery', 'file:///cat.png');
  expect(heard).toEqual([
    { displayValue: 'upi://pay', source: 'CAMERA' },
    { displayValue: 'upi://iphone', source: 'GALLERY' },
    { displayValue: '', uriToMatch: '["upi://"]' },
  ]);
});

test.each([
  ['ios', []],
  ['android', [{ isStreaming: true }]],
] as const)('on %s, a camera that is ready after a failure reports %j', async (system, later) => {
  const { heard, raise } = await openCamera(system);
  await raise('onMountError', { message: 'In use' });
  await raise('onCameraReady');
  expect(heard).toEqual([{ errorMessage: 'In use' }, ...later]);
});

test('listeners learn whether the scanner is open, and which picture the user has chosen', async () => {
  const heard: unknown[] = [];
  const listen = (event: string) => listenToScanner(event, (payload) => heard.push(payload));
  listen('onScannerState');
  listen('onUriResolved');
  await qrScannerModule.showQRScanner(true, 5);
  await qrScannerModule.showQRScanner(false, 9);
  await qrScannerModule.report('onScanBackPress');
  mockLaunch.mockReturnValueOnce({ canceled: true, assets: null });
  await qrScannerModule.openGallery();
  mockLaunch.mockReturnValue({ assets: [{ uri: 'file:///a.png', mimeType: 'image/png' }] });
  await qrScannerModule.openGallery();
  const opening = { enableReportScan: true, reportScanInterval: 5 };
  expect(heard).toEqual([null, opening, null, { uri: 'file:///a.png' }]);
  const size = { width: 300, height: 300, cropping: false };
  expect(await imagePicker.openImagePicker(size)).toEqual({
    path: 'file:///a.png',
    mime: 'image/png',
  });
});
