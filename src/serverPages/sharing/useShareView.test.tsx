/*
 * The tests render a page that uses the hook, start a share and follow it through its steps: wait
 * for the picture to load, capture the view, then call the share sheet. The capture library and
 * the access check are replaced by mocks, while the phone is simulated. Fake timers show when each
 * step happens, and `isSharing` tells whether a share is still running.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ShareContext } from '@/network/wire/action';
import { loadAs } from '@/testing/phoneVariants';
import type { ShareView } from './useShareView';

/**
 * Jest moves `jest.mock` above the other code and lets its factory use outside variables only if
 * their names start with `mock`.
 */
const mockCapture = jest.fn(async (_view: unknown, _options: unknown) => 'iVBOR');
jest.mock('react-native-view-shot', () => ({
  captureRef: (...args: [unknown, unknown]) => mockCapture(...args),
}));
let mockMayOpen = true;
jest.mock('@/session/session', () => ({
  ...jest.requireActual<object>('@/session/session'),
  // The inner function reads the variable each time it is called, so a test can take the access
  // away in the middle of a share.
  watchAccess: () => () => mockMayOpen,
}));

beforeEach(() => {
  jest.useFakeTimers();
  mockMayOpen = true;
  // Forgets the calls but keeps the implementation, so later tests still get a picture.
  mockCapture.mockClear();
});

const image = { source: 'https://a.example/gift.png', alternateText: 'Gift', width: 300 };
const number = { shareSocialType: 'whatsapp', shareMobileNumber: '9000000001' };

/** Opens a page that can share its picture, and returns functions to start and check that. */
async function openPage({
  system = 'android' as 'android' | 'ios',
  isDrawn = true,
  isFocused = (): boolean => true,
} = {}) {
  // The context comes from the same load as the hook. React finds a provider only by the identical
  // context object, so one from another copy of the library would have no effect.
  const { useShareView, phone, NavigationContext } = loadAs(system, () => ({
    ...(require('@react-navigation/native') as typeof import('@react-navigation/native')),
    ...(require('./useShareView') as typeof import('./useShareView')),
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
  }));
  let view: ShareView | undefined;
  function Page() {
    // Set again at each render, so that `start` and `isSharing` use the hook's latest result.
    view = useShareView();
    return isDrawn && view.shareView({ image });
  }
  const { unmount } = await render(
    <NavigationContext value={{ isFocused } as never}>
      <Page />
    </NavigationContext>,
  );
  return {
    phone,
    unmount,
    start: (context: ShareContext) => act(() => view?.startSharing(context)),
    isSharing: () => view?.isReadyToShareView,
    shared: () => phone.calls('ShareSheet').map(({ call, args }) => [call, args[0]]),
  };
}

const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const pictureLoads = (event = 'loadEnd') =>
  fireEvent(screen.getByLabelText('Gift', { includeHiddenElements: true }), event);

const url = 'data:image/png;base64,iVBOR';
const toSheet = (message: string) => ['open', { title: 'Share QR Code', message, url }];

// A direct share needs Android, `shareSingle` and a phone number. Without one of them, as in the
// third and the last row, the general sheet opens.
test.each<['android' | 'ios', ShareContext, unknown]>([
  ['android', { text: { text: 'Look' } }, toSheet('Look')],
  ['android', {}, toSheet('')],
  ['android', { shareSingle: true, shareSocialType: 'whatsapp' }, toSheet('')],
  [
    'android',
    { shareSingle: true, ...number },
    [
      'openSingle',
      { title: 'Share', message: '', url, social: 'whatsapp', whatsAppNumber: '9000000001' },
    ],
  ],
  ['ios', { shareSingle: true, ...number }, toSheet('')],
])('on %s, the request %j makes the call %j', async (system, context, call) => {
  const page = await openPage({ system });
  await pictureLoads();
  await page.start(context);
  expect(page.isSharing()).toBe(true);
  await pass(200);
  expect(mockCapture).toHaveBeenCalledWith(expect.anything(), {
    format: 'jpg',
    quality: 0.9,
    result: 'base64',
  });
  expect(page.shared()).toEqual([call]);
  expect(page.isSharing()).toBe(false);
});

// The last column is the time from the start by which the share must have happened. A picture that
// reports at 999 ms leaves 1 ms to wait, and one that never reports leaves 4001 ms.
test.each([
  ['loads', 'loadEnd', 1_000],
  ['fails', 'error', 1_000],
  ['never arrives, but only 5 s', undefined, 5_000],
])('the capture waits for a picture that %s', async (_, event, time) => {
  const page = await openPage();
  await page.start({});
  await pass(999);
  expect(mockCapture).not.toHaveBeenCalled();
  if (event) {
    await pictureLoads(event);
  }
  await pass(time - 999);
  expect(page.shared()).toHaveLength(1);
});

test('only one share runs at a time, and the next one can start even if the last one failed', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const page = await openPage();
  await pictureLoads();
  page.phone.reject('ShareSheet', 'open', new Error('User did not share'));
  await page.start({ text: { text: 'First' } });
  // Comes while the first share is still running, so it is dropped and not queued.
  await page.start({ text: { text: 'Ignored' } });
  await pass(0);
  mockCapture.mockRejectedValueOnce(new Error('No memory'));
  await page.start({ text: { text: 'Not captured' } });
  await pass(0);
  // The sheet never answers this time. That the last share starts 5 s later shows that the wait
  // for it is limited.
  page.phone.answer('ShareSheet', 'open', new Promise(() => undefined));
  await page.start({ text: { text: 'Never answered' } });
  await pass(5_000);
  await page.start({ text: { text: 'Last' } });
  await pass(0);
  // `First` is listed because its call reached the sheet before it was rejected. `Not captured` is
  // missing because its capture failed before there was anything to share.
  expect(page.shared()).toEqual(['First', 'Never answered', 'Last'].map(toSheet));
});

test('without a view to capture, nothing is shared and the next share can start', async () => {
  const page = await openPage({ isDrawn: false });
  await page.start({});
  await pass(0);
  expect(page.isSharing()).toBe(false);
  expect(page.shared()).toEqual([]);
});

test('nothing is shared if the user has signed out or the app is locked', async () => {
  const page = await openPage();
  await pictureLoads();
  // Access ends during the capture, so a check made only at the start of the share would not
  // notice it.
  mockCapture.mockImplementationOnce(async () => {
    mockMayOpen = false;
    return 'iVBOR';
  });
  await page.start({});
  await pass(0);
  expect(mockCapture).toHaveBeenCalled();
  expect(page.shared()).toEqual([]);
});

test('nothing is shared if another page has opened while the picture was loading', async () => {
  let isFocused = true;
  const page = await openPage({ isFocused: () => isFocused });
  await page.start({});
  await pass(1_000);
  // The share has begun and still waits for its picture, so the focus has to be checked again
  // after the wait.
  isFocused = false;
  await pictureLoads();
  await pass(0);
  expect(page.isSharing()).toBe(false);
  expect(page.shared()).toEqual([]);
});

test('a page that closes while its picture loads shares nothing and leaves no timer', async () => {
  const page = await openPage();
  await page.start({});
  await pass(0);
  await page.unmount();
  await pass(0);
  expect(mockCapture).not.toHaveBeenCalled();
  // A timer left by the wait for the picture would go on after the page has closed.
  expect(jest.getTimerCount()).toBe(0);
});
