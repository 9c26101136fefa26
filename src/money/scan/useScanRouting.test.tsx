/*
 * Checks where a scanned text leads, first through the pure `nextStepAfterScan` and then through
 * the hook with its side effects. Navigation and the action handler are mocks that append to one
 * list, as does the `closeCamera` of the `scan` helper, so a test can compare the order of the
 * steps. The list outlives a test and has to be emptied before each use. The connection is set in
 * the real store, from which the hook reads it.
 */
import { renderHook } from '@testing-library/react-native';
import { store } from '@/app/store';
import type { Action } from '@/network/wire/action';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { nextStepAfterScan, useScanRouting } from './useScanRouting';

/**
 * Jest moves `jest.mock` above the imports, and lets its factories use outer variables only if
 * their names begin with `mock`. The mocks read the list when they're called, by which time it
 * exists.
 */
const mockSteps: unknown[][] = [];
/**
 * `isCalling` reads this at each call, so a test can change it between two scans of the same hook.
 */
let mockIsCalling = false;

jest.mock('@/navigation/navigationService', () => ({
  push: (...opened: unknown[]) => void mockSteps.push(['push', ...opened]),
}));
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    isCalling: () => mockIsCalling,
    handler: async (...run: unknown[]) => void mockSteps.push(['run', ...run]),
  }),
}));

const upi = 'upi://pay?pa=a@b';
/**
 * The empty `url` makes the hook fall back to its own. `mode` and `paymentAddress` are there to be
 * overwritten by the scan, while `offer` has to survive.
 */
const toV2: Action = {
  type: 'NAVIGATION',
  url: '',
  screenType: 'AmountInputV2',
  params: { mode: 'VPA', paymentAddress: 'x@y', offer: 1 },
};
const toClassic: Action = { type: 'NAVIGATION', url: '/other', screenType: 'AmountInput' };
const scanAction = {
  type: 'KVUPI__QR_SCAN_AND_PAY',
  params: {},
  tracking: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};

// The last two columns are the expected steps: first with the classic action or none, then with
// the V2 action.
test.each([
  ['a UPI code opens the amount page', upi, 'AmountInput', 'AmountInputV2'],
  ['a zeni code opens the amount page', 'zeni://pay?pa=a@b', 'AmountInput', 'AmountInputV2'],
  ['a Bharat QR code opens the amount page', '000201010211', 'AmountInput', 'AmountInputV2'],
  ['the backend reads a mandate', 'upi://mandate?pa=a@b', 'ASK_BACKEND', 'ASK_BACKEND'],
  ['the backend reads a code in capitals', 'UPI://pay?pa=a@b', 'ASK_BACKEND', 'ASK_BACKEND'],
])('%s', (_, text, classic, v2) => {
  const follow = (successAction: Action | undefined, isOnline: boolean) => {
    const next = nextStepAfterScan(
      { text, source: 'CAMERA', isFullScreen: false },
      successAction,
      isOnline,
    );
    return typeof next === 'string' ? next : next.route;
  };
  expect([follow(toClassic, true), follow(undefined, true)]).toEqual([classic, classic]);
  // The V2 action leads to the same step with and without a network, because the offline check
  // applies only to the other page.
  expect([follow(toV2, true), follow(toV2, false)]).toEqual([v2, v2]);
  expect([follow(toClassic, false), follow(undefined, false)]).toEqual(['OFFLINE', 'OFFLINE']);
});

/** Scans a text, and returns what the app does then, in order. */
async function scan(text: string, successAction?: Action, isOnline = true) {
  store.dispatch(updateInternetConnection(isOnline));
  mockSteps.length = 0;
  // The camera is open when the hook renders, and `closeCamera` turns the flag off before the
  // push. The expected `isFullScreen: false` shows that the state before closing counts.
  const host = {
    successAction,
    isCameraOpen: true,
    closeCamera: () => {
      host.isCameraOpen = false;
      mockSteps.push(['close']);
    },
  };
  const { result } = await renderHook(() => useScanRouting(host));
  result.current.routeScannedQr(text, 'GALLERY');
  return mockSteps;
}

test('the amount page gets the code, and whether it was scanned full-screen', async () => {
  expect(await scan(upi, toV2)).toEqual([
    ['close'],
    [
      'push',
      'AmountInputV2',
      {
        url: '/txn/amt/v3',
        screenType: 'AmountInputV2',
        requestContext: {
          offer: 1,
          mode: 'SCAN',
          type: 'KVUPI__SEND_MONEY',
          paymentAddress: upi,
          source: 'GALLERY',
        },
        screenParams: { source: 'GALLERY', isFullScreen: false },
      },
    ],
  ]);
  expect(await scan('000201010211')).toEqual([
    ['close'],
    [
      'push',
      'AmountInput',
      {
        url: '/txn/amt',
        screenType: 'AmountInput',
        screenParams: {
          initialAction: scanAction,
          qrScannedData: '000201010211',
          source: 'GALLERY',
          qrType: 'BHARAT_QR',
          isFullScreen: false,
        },
      },
    ],
  ]);
});

test('a mandate is sent to the backend, and a scan without a network only shows a message', async () => {
  const mandate = 'upi://mandate?pa=a@b';
  const options = { qrScannedData: mandate, source: 'GALLERY' };
  expect(await scan(mandate, toV2)).toEqual([['close'], ['run', scanAction, options]]);
  // This has to be checked before the offline scan, which puts its message into the same store.
  expect(store.getState().UiContext.snackbar).toBeUndefined();
  expect(await scan(upi, undefined, false)).toEqual([['close']]);
  expect(store.getState().UiContext.snackbar).toEqual({
    message: 'No internet connection!',
    duration: 3000,
    snackbarType: 'INFO',
  });
});

test('the backend gets a mandate only once until it has answered', async () => {
  const { result } = await renderHook(() =>
    useScanRouting({ isCameraOpen: true, closeCamera: () => undefined }),
  );
  store.dispatch(updateInternetConnection(true));
  mockSteps.length = 0;
  // The first 'a' runs, as no call is open: 1. The second is the same text during a call and is
  // skipped: still 1. 'b' is another text, so it runs despite the call: 2.
  const asked = ['a', 'a', 'b'].map((payee) => {
    result.current.routeScannedQr(`upi://mandate?pa=${payee}`, 'CAMERA');
    mockIsCalling = true;
    return mockSteps.length;
  });
  // Once the call has ended, even the text asked for last runs again, which makes 3.
  mockIsCalling = false;
  result.current.routeScannedQr('upi://mandate?pa=b', 'CAMERA');
  expect([...asked, mockSteps.length]).toEqual([1, 1, 2, 3]);
});
