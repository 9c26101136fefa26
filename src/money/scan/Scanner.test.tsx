/*
 * Checks on a simulated phone which codes `Scanner` passes on, how its camera and torch follow the
 * commands, and what monitoring gets. `open` renders a scanner whose callbacks are the mocks in
 * `host`, and returns `give`, which sends commands through the ref. `show` puts a code in front of
 * the camera. All scanners share `host` and the phone, so both are cleared before each test.
 */
import { act, render } from '@testing-library/react-native';
import { createRef } from 'react';
import type { CameraViewHandle } from '@/native/contracts/scanner';
import { phone } from '@/native/simulated/phone';
import { Scanner } from './Scanner';

const camera = phone.modules.QRScannerModule;
const host = {
  onQrDetected: jest.fn(),
  onQRDetectionFailed: jest.fn(),
  onPreviewStateChange: jest.fn(),
  isTorchOn: jest.fn(),
};
/**
 * Lists the calls by callback, in the order of the keys of `host`, and not by time. A code
 * therefore stands before 'onPreviewStateChange true', although the preview had to start first.
 */
const heard = () =>
  Object.entries(host).flatMap(([name, { mock }]) =>
    mock.calls.map((args: unknown[]) => [name, ...args].join(' ')),
  );

beforeEach(async () => {
  jest.clearAllMocks();
  await phone.reset();
});

async function open() {
  const ref = createRef<CameraViewHandle>();
  const view = await render(<Scanner ref={ref} {...host} />);
  // Passes `path` to whichever command is named, so one helper serves commands with and without an
  // argument.
  const give = (command: keyof CameraViewHandle, path = '') =>
    act(async () => ref.current?.[command](path));
  return { ...view, give };
}
/**
 * The code stays in view until another one replaces it, so a camera that is resumed later can
 * still read it.
 */
const show = (code: string) => act(async () => camera.change({ inView: 'code', code }));

test.each([
  ['upi://pay?pa=a@b', 'onQrDetected upi://pay?pa=a@b CAMERA'],
  ['00020101', 'onQrDetected 00020101 CAMERA'],
  ['upi://mandate?pa=a@b', 'onQrDetected upi://mandate?pa=a@b CAMERA'],
  ['zeni://pay?pa=a@b', 'onQRDetectionFailed'],
  ['see upi://pay', 'onQRDetectionFailed'],
])('the code %p is reported as %p', async (code, report) => {
  await open();
  await show(code);
  expect(heard()).toEqual([report, 'onPreviewStateChange true']);
});

test('one code is reported, then none until the camera is resumed', async () => {
  const { give } = await open();
  await show('upi://pay?pa=one');
  await show('upi://pay?pa=two');
  expect(host.onQrDetected.mock.calls).toEqual([['upi://pay?pa=one', 'CAMERA']]);
  await give('pauseCamera');
  await show('upi://pay?pa=three');
  expect(host.onQrDetected).toHaveBeenCalledTimes(1);
  await give('resumeCamera');
  // Nothing new was shown after the resume. The third code was still in view from the time of the
  // pause.
  expect(host.onQrDetected).toHaveBeenLastCalledWith('upi://pay?pa=three', 'CAMERA');
  await give('resumeCamera');
  // A resume counts even if the camera is already running: the same code is read again, which
  // makes the calls one, three, three.
  expect(host.onQrDetected).toHaveBeenCalledTimes(3);
});

test('a picture is read while the camera is paused, and one without a code is rejected', async () => {
  const { give } = await open();
  await give('pauseCamera');
  await give('processImageFromGallery', 'code:upi://pay?pa=a@b');
  expect(host.onQrDetected.mock.calls).toEqual([['upi://pay?pa=a@b', 'GALLERY']]);
  // Needs no resume after the first picture: the limit of one code holds for the camera, not for
  // pictures.
  await give('processImageFromGallery', 'file:///cat.png');
  expect(host.onQRDetectionFailed.mock.calls).toEqual([[]]);
});

// A toggle during the pause has no effect, and a resume doesn't bring back the torch that the
// pause put out.
test('the camera and the torch are on only while the view shows a picture', async () => {
  const { give, unmount } = await open();
  const lights = () => [camera.state.liveCameras, camera.state.isTorchOn];
  await give('toggleTorch');
  expect(lights()).toEqual([1, true]);
  await give('pauseCamera');
  await give('toggleTorch');
  expect(lights()).toEqual([0, false]);
  await give('resumeCamera');
  expect(lights()).toEqual([1, false]);
  // The last entry comes from the pause, not from a tap: the torch is toggled only once while the
  // camera is on.
  expect(heard()).toEqual([
    'onPreviewStateChange true',
    'onPreviewStateChange false',
    'onPreviewStateChange true',
    'isTorchOn true',
    'isTorchOn false',
  ]);
  await act(async () => unmount());
  expect(lights()).toEqual([0, false]);
});

test('the newer of two views has the camera, and the older one gets it back', async () => {
  const older = await open();
  const newer = await open();
  expect(camera.state.liveCameras).toBe(1);
  await show('upi://pay?pa=a@b');
  // Both views report to the same mock, so a single call shows that only one of them read the
  // code.
  expect(host.onQrDetected).toHaveBeenCalledTimes(1);
  await newer.unmount();
  expect(camera.state.liveCameras).toBe(1);
  await older.unmount();
  expect(camera.state.liveCameras).toBe(0);
});

test('a camera that doesn’t start is reported to monitoring, but not to its parent', async () => {
  camera.change({ isCameraBroken: true });
  await open();
  // The preview never started, so not even `onPreviewStateChange` is called.
  expect(heard()).toEqual([]);
  const event = { en: 'camera_init_failed', reason: 'Out of order' };
  // One entry comes from the crash log and the other two from a single `reportEvent` that names
  // two services.
  expect(phone.events).toEqual([
    expect.objectContaining({ service: 'FirebaseCrashlytics' }),
    expect.objectContaining({ service: 'VurorovInsight' }),
    expect.objectContaining({
      service: 'NewRelicAgent',
      type: 'CAMERA',
      name: 'CAMERA_INIT_FAILED',
      attributes: expect.objectContaining(event),
    }),
  ]);
});
