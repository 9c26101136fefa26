/*
 * Runs the scanner hook against a simulated phone, whose scanner module records calls, keeps its
 * own open state and lets a test raise native events by hand. A test opens one or more hosts,
 * drives their controls inside `act`, and compares what the callbacks heard with the state of the
 * module. Timers are fake, so delays pass only when a test advances them. The phone and the store
 * are shared by all hosts, so both are set up again before each test.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Vibration } from 'react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { getFailureReasonForScannedQr, useQRScanner } from './useQRScanner';

const vibrate = jest.spyOn(Vibration, 'vibrate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers();
  await phone.reset();
  vibrate.mockClear();
  // A successful scan vibrates only while the store says that the phone is online, so the
  // vibration counts below depend on this.
  store.dispatch(updateInternetConnection(true));
});
afterEach(() => jest.useRealTimers());

/** Opens a page with a scanner, and records which of its callbacks are called. */
async function openHost(name = 'host') {
  const heard: string[] = [];
  const hear =
    (event: string) =>
    (...details: string[]) =>
      void heard.push([name, event, ...details].join(' '));
  const { result, unmount } = await renderHook(() =>
    useQRScanner(hear('scan'), hear('failure'), hear('back'), hear('picture')),
  );
  // `scanner` is a function because each render returns new controls. A stored object would keep
  // the `isScannerVisible` of an old render.
  return { heard, unmount, scanner: () => result.current };
}

const { report } = phone.modules.QRScannerModule.calls;
/**
 * Reads the state of the simulated phone, not that of the hook, so a test can tell when the two
 * differ.
 */
const isOpen = () => phone.modules.QRScannerModule.state.opening !== null;
const code = { result: true, scannedQr: 'upi://pay', source: 'GALLERY' } as const;

test('the scanner stays open until a code has been passed on', async () => {
  const { heard, scanner } = await openHost();
  await act(() => scanner().showScanner());
  expect(phone.calls('QRScannerModule').map(({ args }) => args)).toEqual([[false, 10_000]]);
  expect(scanner().isScannerVisible).toBe(true);

  await act(() => report('onQrCodeScannedResult', code));
  // The hook passes the code on at once but closes in a timeout of 0 ms, so the scanner is still
  // open here and closes when the timers advance.
  expect([heard, isOpen()]).toEqual([['host scan upi://pay GALLERY'], true]);
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect([isOpen(), scanner().isScannerVisible]).toEqual([false, false]);
  expect(vibrate.mock.calls).toEqual([[100]]);

  // Without a connection, the second successful scan adds no vibration and the count stays at 1.
  store.dispatch(updateInternetConnection(false));
  await act(() => scanner().showScanner());
  await act(() => report('onQrCodeScannedResult', code));
  expect(vibrate).toHaveBeenCalledTimes(1);
});

test('a text that is no payment code closes the scanner, and isn’t sent to analytics', async () => {
  const { heard, scanner } = await openHost();
  await act(() => scanner().showScanner());
  const displayValue = 'WIFI:S:Home;P:secret;;';
  await act(() => report('onQrCodeScannedResult', { result: false, displayValue }));
  expect([heard, isOpen()]).toEqual([['host failure unrecognized_format'], false]);
  // The 100 ms come from any result while online, and the 200 ms from the failure.
  expect(vibrate.mock.calls).toEqual([[100], [200]]);
  expect(phone.events).toMatchObject([
    { type: 'APP_ERROR', name: 'CAMERA', attributes: { displayValue: 'unrecognized_format' } },
  ]);
});

test('the page knows when the scanner has closed, whatever has closed it', async () => {
  const { heard, scanner } = await openHost();
  await act(() => scanner().showScanner());
  await act(() => report('onScanBackPress'));
  expect([heard, scanner().isScannerVisible]).toEqual([['host back'], false]);
  // After a back press, the phone closes the scanner itself. The hook learns this from the state
  // event and must not send a call to hide it.
  expect(phone.calls('QRScannerModule', 'hideQRScanner')).toEqual([]);

  await act(() => report('onEvent', { problem: 'dark' }));
  expect(phone.events).toMatchObject([
    { type: 'APP_PERF', name: 'CAMERA', attributes: { problem: 'dark' } },
  ]);

  await act(() => scanner().showScanner());
  await act(() => phone.modules.QRScannerModule.calls.hideQRScanner());
  expect(scanner().isScannerVisible).toBe(false);
});

test('a scanner that never opens stops counting as visible', async () => {
  const { scanner } = await openHost();
  // This call never settles and no state event follows, so only the time limit of the hook can end
  // the opening.
  phone.answer('QRScannerModule', 'showQRScanner', new Promise<never>(() => undefined));
  await act(() => scanner().showScanner());
  expect(scanner().isScannerVisible).toBe(true);
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(scanner().isScannerVisible).toBe(false);

  phone.remove('QRScannerModule');
  await act(() => scanner().showScanner());
  expect(scanner().isScannerVisible).toBe(false);
});

test('a delayed scanner counts as visible at once, opens once, and never after its page has closed', async () => {
  const { scanner, unmount } = await openHost();
  const wait = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
  await act(() => scanner().showScanner(250));
  // This call has no delay. If the hook didn't ignore it, it would replace the waiting timer and
  // the scanner would be open already.
  await act(() => scanner().showScanner());
  expect([scanner().isScannerVisible, isOpen()]).toEqual([true, false]);
  await wait(250);
  expect(isOpen()).toBe(true);

  await act(() => scanner().hideScanner());
  await act(() => scanner().showScanner(250));
  await unmount();
  await wait(250);
  // The one call is that of the first opening. Unmounting has cleared the timer of the second.
  expect(phone.calls('QRScannerModule', 'showQRScanner')).toHaveLength(1);
});

test('only the page that has opened the scanner or the gallery gets its result', async () => {
  const home = await openHost('home');
  const page = await openHost('page');
  await act(() => home.scanner().showScanner());
  await act(() => home.scanner().hideScanner());
  await act(() => page.scanner().showScanner());
  // State events reach each mounted host, so home counts the scanner as visible although page has
  // opened it.
  expect(home.scanner().isScannerVisible).toBe(true);
  // The owner of the gallery is kept apart from that of the scanner, so home gets the picture
  // while page still gets the code. The event without a `uri` is dropped.
  await act(() => home.scanner().openGallery());
  await act(() => report('onUriResolved', { uri: 'a.png' }));
  await act(() => report('onUriResolved', {}));
  await home.unmount();
  expect(isOpen()).toBe(true);

  await act(() => report('onQrCodeScannedResult', code));
  expect([home.heard, page.heard]).toEqual([
    ['home picture a.png'],
    ['page scan upi://pay GALLERY'],
  ]);
  await page.unmount();
  expect(isOpen()).toBe(false);
  // The controls left from the last render still say that the scanner is visible, so this call
  // does nothing.
  page.scanner().showScanner();
  expect(isOpen()).toBe(false);
});

// Matching is case-sensitive, as the last row shows. The check for a deep link comes before the
// one for web addresses.
test.each([
  [undefined, 'empty_or_missing_barcode_data'],
  ['', 'empty_or_missing_barcode_data'],
  ['https://localhost:3001/a', 'kv_deeplink_url'],
  ['https://example.com', 'external_web_url'],
  ['www.example.com', 'external_web_url'],
  ['HTTPS://example.com', 'unrecognized_format'],
])('the text %p is rejected as %s', (text, reason) => {
  expect(getFailureReasonForScannedQr(text)).toBe(reason);
});
