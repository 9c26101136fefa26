/*
 * Presses the icons of a rendered bar and checks which calls reach the simulated phone's photo
 * gallery and share sheet. A single mock stands in for view capture, so each test decides whether
 * a picture arrives, comes late, fails or never comes. Time is simulated as well: a test presses,
 * moves the clock on, and only then looks at the recorded calls.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { store } from '@/app/store';
import '@/money/ownCode/register';
import { phone } from '@/native/simulated/phone';
import type { Action, ShareContext } from '@/network/wire/action';
import type { NavigationBarData, NavigationBarItem } from '@/network/wire/widget';
import { userSignedOut } from '@/session/session';
import { Navigationbar } from './Navigationbar';

/**
 * The `mock` prefix lets the hoisted `jest.mock` factory refer to this variable. The factory wraps
 * it in arrow functions, because the module can be loaded before the constant has its value.
 */
const mockCapture = jest.fn();
jest.mock('react-native-view-shot', () => ({
  captureRef: () => mockCapture(),
  captureScreen: () => mockCapture(),
}));

beforeEach(async () => {
  await phone.reset();
  // The reset also drops one-time results and call counts left by the previous test, which the
  // count of captures below relies on.
  mockCapture.mockReset().mockResolvedValue('iVBOR');
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const ownCode = { qrString: 'upi://pay?pa=asha@kavora', payeeName: 'Asha' };
const item = (action: Action): NavigationBarItem => ({
  value: { icon: { source: 'https://a.example/icon.png' } },
  action,
});
const share = (shareContext: ShareContext) =>
  item({ type: 'CLIENT_SHARE', params: { dataAction: { shareContext } } });
const bar: NavigationBarData = {
  actions: [
    item({ type: 'CLIENT_DOWNLOAD_QR', params: ownCode }),
    share({ shareType: 'QR', ...ownCode }),
    share({ shareType: 'SCREENSHOT' }),
  ],
};

const press = (name: string) =>
  userEvent.setup({ advanceTimers: jest.advanceTimersByTime }).press(screen.getByLabelText(name));
/**
 * The async variant lets promises settle between timers, so even `wait(0)` is enough for a
 * rejected share to be handled.
 */
const wait = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const saved = () => phone.calls('PhotoGallery');
const shared = () => phone.calls('ShareSheet').map(({ args }) => args[0]);

test('the user’s QR code is saved once, and a loader replaces its icon meanwhile', async () => {
  await render(<Navigationbar widgetData={bar} />);
  await press('Download QR code');
  // Only the pressed icon gives way to the loader. The share icon stays, since each icon has its
  // own QR state.
  expect(screen.queryByLabelText('Download QR code')).toBeNull();
  expect(screen.getByLabelText('Share QR code')).toBeOnTheScreen();
  await wait(1100);
  expect(saved()).toHaveLength(1);
  expect(phone.calls('Permissions')).toEqual([]);
  expect(screen.getByLabelText('Download QR code')).toBeOnTheScreen();
});

test('the user’s QR code is shared as a picture, and can be shared again after a cancelled share', async () => {
  await render(<Navigationbar widgetData={bar} />);
  phone.reject('ShareSheet', 'open', new Error('User did not share'));
  for (const times of [1, 2]) {
    await press('Share QR code');
    await wait(1100);
    expect(shared()).toHaveLength(times);
  }
  // A QR code goes out as a data URI around the captured `iVBOR`, whereas a screenshot passes on
  // the bare result.
  expect(shared()[1]).toEqual({
    title: 'Share QR Code',
    message: 'Kavora QR Code',
    url: 'data:image/png;base64,iVBOR',
  });
});

test.each<[string, () => unknown]>([
  ['the bar has been removed', () => screen.unmount()],
  ['the user has signed out', () => act(() => store.dispatch(userSignedOut()))],
])('a picture that is ready after %s is neither saved nor shared', async (_, leave) => {
  const picture = Promise.withResolvers<string>();
  mockCapture.mockReturnValue(picture.promise);
  await render(<Navigationbar widgetData={bar} />);
  await press('Download QR code');
  await press('Share this screen');
  await wait(1100);
  // Both captures must be pending before the user leaves. Otherwise the empty lists below could
  // also come from captures that never began.
  expect(mockCapture).toHaveBeenCalledTimes(2);
  await leave();
  picture.resolve('iVBOR');
  await wait(100);
  expect([...saved(), ...shared()]).toEqual([]);
});

test('the icon can be pressed again after a capture that fails or never ends', async () => {
  await render(<Navigationbar widgetData={bar} />);
  mockCapture
    .mockRejectedValueOnce(new Error('No view'))
    .mockReturnValueOnce(new Promise(() => {}));
  // The first capture fails at once, so 1100 ms will do. The second never settles, and only a time
  // limit, reached within 10 seconds, brings the icon back.
  for (const time of [1100, 10_000]) {
    await press('Download QR code');
    await wait(time);
  }
  expect(screen.getByLabelText('Download QR code')).toBeOnTheScreen();
  expect(saved()).toEqual([]);
});

test('nothing is saved without a QR code, and the icon can be pressed again', async () => {
  await render(<Navigationbar widgetData={{ actions: [item({ type: 'CLIENT_DOWNLOAD_QR' })] }} />);
  await press('Download QR code');
  await wait(1100);
  expect(screen.getByLabelText('Download QR code')).toBeOnTheScreen();
  expect(saved()).toEqual([]);
});

test('while a screenshot is being shared, all icons ignore taps', async () => {
  const log = jest.spyOn(console, 'log').mockImplementation();
  // The share sheet stays open for as long as this promise is pending.
  const sheet = Promise.withResolvers<void>();
  phone.answer('ShareSheet', 'open', sheet.promise);
  await render(<Navigationbar widgetData={bar} />);
  await press('Share this screen');
  await press('Share this screen');
  await press('Download QR code');
  await wait(1100);
  // Three presses lead to one share: the second press and the download are dropped, not queued.
  expect(shared()).toEqual([
    { title: 'Share Screenshot', message: expect.stringContaining('https://'), url: 'iVBOR' },
  ]);
  expect(saved()).toEqual([]);

  sheet.reject(new Error('User did not share'));
  await wait(0);
  expect(log).toHaveBeenCalledWith('User declined');
  await press('Share this screen');
  await wait(100);
  expect(shared()).toHaveLength(2);
  log.mockRestore();
});
