/*
 * Launches the whole app on the simulated `phone` and checks the scanner in two roles: drawn over
 * the pages after `showQRScanner`, and as the page that a link opens. The tests change the phone's
 * state or press a button through `step`, then compare the events heard, the open pages or whether
 * a camera is live. `closeApp` is shared by both groups: whichever code launches the app sets it,
 * and the hook below calls it after the test.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import type { ScannerEvents } from '@/native/contracts/scanner';
import { phone } from '@/native/simulated/phone';
import { signedOutSession, updateSession } from '@/session/session';
import { allowPhoneAccess, launchApp, openPages, settle } from '@/testing/launchApp';

const { AppLinks, AppStateMonitor, Permissions, QRScannerModule: scanner } = phone.modules;
const CODE = 'upi://pay?pa=shop@kavora';
const CAMERA = 'android.permission.CAMERA';

/**
 * `act` awaits what `run` returns, so a promise from a native call ends before `settle` starts.
 */
const step = async (run: () => unknown) => {
  await act(async () => run());
  await settle();
};
const show = (code: string) => step(() => scanner.change({ inView: 'code', code }));
const press = (label: string) => step(() => fireEvent.press(screen.getByLabelText(label)));
const isOn = () => scanner.state.liveCameras > 0;

let closeApp: () => Promise<void>;
afterEach(() => closeApp());

describe('the scanner over all pages', () => {
  let heard: [keyof ScannerEvents, unknown][];
  const stops: (() => void)[] = [];
  const events = ['onQrCodeScannedResult', 'onScanBackPress', 'onEvent'] as const;

  beforeEach(async () => {
    await phone.reset();
    closeApp = await launchApp('ACTIVE');
    heard = [];
    events.forEach((name) =>
      stops.push(scanner.listen(name, (payload) => heard.push([name, payload]))),
    );
  });
  // `splice(0)` empties the list as it hands it over, so the next test doesn't stop these
  // listeners again.
  afterEach(() => stops.splice(0).forEach((stop) => stop()));

  const open = (enableReport = false, interval = 0) =>
    step(() => scanner.calls.showQRScanner(enableReport, interval));
  // Only prepares the picker's answer, so it must come before the press on Gallery.
  const pick = (path: string, mime = 'image/png') =>
    phone.answer('ImagePicker', 'openImagePicker', { path, mime });

  // The text is reported as `displayValue` even if it is no payment code. The web address gives
  // `result: false` and no `scannedQr`.
  test.each([
    [CODE, { result: true, scannedQr: CODE }],
    ['zeni://pay?pa=shop@kavora', { result: true, scannedQr: 'zeni://pay?pa=shop@kavora' }],
    ['https://example.com', { result: false }],
  ])('reports the code %p', async (code, expected) => {
    await open();
    await show(code);
    const report = { ...expected, displayValue: code, source: 'CAMERA' };
    // Comparing the whole list also catches a second report of the code, which stays in view.
    expect(heard).toEqual([['onQrCodeScannedResult', report]]);
  });

  test.each([
    [`code:${CODE}`, 'image/png', { result: true, scannedQr: CODE, displayValue: CODE }],
    ['cat', 'image/png', { result: false, displayValue: '' }],
    ['bill', 'application/pdf', { result: false, displayValue: '' }],
  ])('reports whether the chosen file %p has a payment code', async (path, mime, expected) => {
    await open();
    pick(path, mime);
    await press('Gallery');
    expect(heard).toEqual([['onQrCodeScannedResult', { ...expected, source: 'GALLERY' }]]);
  });

  test('has its camera on only while the user can see the picture', async () => {
    expect(isOn()).toBe(false);
    await open();
    expect(isOn()).toBe(true);
    for (const place of ['background', 'active'] as const) {
      await step(() => AppStateMonitor.change({ place }));
      expect(isOn()).toBe(place === 'active');
    }
    // The gallery closes at once, without a picture.
    await press('Gallery');
    expect(isOn()).toBe(true);
    await step(() => scanner.calls.hideQRScanner());
    expect(isOn()).toBe(false);
  });

  // The rows hold functions because the back icon can be looked up only once the scanner is drawn.
  test.each([
    ['the back icon', () => fireEvent.press(screen.getByLabelText('Back'))],
    ['the back key', () => phone.pressBack()],
  ])('is closed by %s, and no page closes with it', async (_, leave) => {
    const pages = openPages();
    await open();
    await step(leave);
    expect(screen.queryByLabelText('Scanner')).toBeNull();
    expect(heard).toEqual([['onScanBackPress', undefined]]);
    expect(openPages()).toEqual(pages);
  });

  test('tells the user if the camera does not start, and lets them report a problem', async () => {
    // Must be set before the scanner opens, so that its camera fails at the start. No picture
    // comes, hence `isStreaming: false` in the second event.
    scanner.change({ isCameraBroken: true });
    await open(true, 10);
    screen.getByText(/The camera doesn't start/);
    await step(() => fireEvent.press(screen.getByText('Report a problem')));
    expect(heard).toEqual([
      ['onEvent', { event: 'camera_start_failed', reason: 'Out of order' }],
      ['onEvent', { event: 'scan_problem_reported', isStreaming: false }],
    ]);
  });

  test('closes when the session ends', async () => {
    await open();
    await step(() => store.dispatch(updateSession(signedOutSession)));
    // Without a session, the view would vanish anyway. This checks that `ScannerLayer` has also
    // called `hideQRScanner`, so that the module knows that the scanner is closed.
    expect(scanner.state.opening).toBeNull();
    expect(isOn()).toBe(false);
  });
});

describe('the scanner as a screen of its own', () => {
  const allowCamera = (result: 'granted' | 'blocked') =>
    Permissions.change({ results: { ...Permissions.state.results, [CAMERA]: result } });

  async function enter(camera: 'granted' | 'blocked') {
    await phone.reset();
    allowPhoneAccess(true);
    // Comes after `allowPhoneAccess`, so that this result is the one that holds for the camera.
    // The link below must be in place before the launch, which opens the page from it.
    allowCamera(camera);
    AppLinks.change({ opening: 'kavora://app/qrScanner' });
    closeApp = await launchApp('ACTIVE');
    expect(openPages()).toEqual(['scanAndPay']);
  }

  test('can scan again after an unknown code, and stays off when the user comes back', async () => {
    await enter('granted');
    await show('a password');
    expect(isOn()).toBe(false);
    // With the unknown text still in view, the camera would read it again as soon as it is back
    // on.
    await step(() => scanner.change({ inView: 'nothing' }));
    await step(() => fireEvent.press(screen.getByText('Try again')));
    expect(isOn()).toBe(true);
    await show(CODE);
    expect(openPages()).toEqual(['scanAndPay', '/txn/amt']);
    // The same code is still in view.
    await step(() => phone.pressBack());
    expect(openPages()).toEqual(['scanAndPay']);
    // A live camera would read that code again and reopen the payment page.
    expect(isOn()).toBe(false);
  });

  test('reads codes in pictures without the camera permission', async () => {
    await enter('blocked');
    expect(isOn()).toBe(false);
    await step(() => fireEvent.press(screen.getByText('Cancel')));
    phone.answer('ImagePicker', 'openImagePicker', { path: `code:${CODE}`, mime: 'image/png' });
    await press('Gallery');
    expect(openPages()).toEqual(['scanAndPay', '/txn/amt']);
  });

  test('turns the camera on when the user has allowed it in the settings', async () => {
    await enter('blocked');
    await step(() => AppStateMonitor.change({ place: 'background' }));
    allowCamera('granted');
    await step(() => AppStateMonitor.change({ place: 'active' }));
    // The camera may come on later than `step` returns, so the check is repeated until it passes.
    await waitFor(() => expect(isOn()).toBe(true));
    expect(screen.queryByText('Open settings')).toBeNull();
  });
});
