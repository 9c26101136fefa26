/*
 * Mounts the scanner card in an animated page with the app's store and a navigator, on top of a
 * simulated phone. A test changes the phone or the store, opens the page, presses or scrolls, and
 * then reads the simulated scanner: `liveCameras` tells whether the card's camera runs, `opening`
 * whether the full-screen scanner is up. Timers are fake, so delays elapse only through `pass`.
 * Permissions, intent and sensor settings have to be in place before `open`, because the card acts
 * on them as soon as it mounts.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Profiler } from 'react';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import type { AppStateName } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { remoteValue, updateConfigStore } from '@/platform/remoteConfig/RemoteConfigSlice';
import { AnimatedMultiWidgetPage } from '@/serverPages/pages/animated/AnimatedMultiWidgetPage';
import { setHomeQrIntentContext } from '@/serverPages/pages/fetch/HomeIntentSlice';
import { setAuthenticationState } from '@/session/AuthSlice';

const CAMERA = 'android.permission.CAMERA';
const scanner = phone.modules.QRScannerModule;
const Stack = createStackNavigator();
const onDraw = jest.fn();

const title = (text: string) => ({ type: 'RichTextValue', text });
const button = (text: string) => [{ value: { title: text } }];
const card = {
  scannerText: title('Scan any QR to pay'),
  buttonList: button('Pay a contact'),
  buttonListCameraOpen: button('Enter UPI ID'),
};
const home = {
  slots: [{ dataId: 'card', widget: { type: 'QRCODE_SCANNER_WIDGET_V2', data: card } }],
};

const HomePage = () => (
  <Profiler id="page" onRender={onDraw}>
    <AnimatedMultiWidgetPage page={home} url="/homepage" isLoading={false} onRefresh={jest.fn()} />
  </Profiler>
);
const OtherPage = () => null;

/**
 * `params` become the route's first parameters. The wait at the end is needed because the card
 * mounts its camera only after it has been painted, and loads that code with a dynamic import.
 */
async function open(params: Partial<PageRouteParams> = {}) {
  await render(
    <Provider store={store}>
      <ContentComponentProvider>
        <NavigationContainer ref={navigationRef}>
          <Stack.Navigator screenOptions={{ animation: 'none' }}>
            <Stack.Screen name="home" component={HomePage} initialParams={params} />
            <Stack.Screen name="other" component={OtherPage} />
          </Stack.Navigator>
        </NavigationContainer>
      </ContentComponentProvider>
    </Provider>,
  );
  await pass(10);
}

/**
 * The async timer call also lets promise callbacks run between timers, and `act` applies the state
 * updates that follow. With 0 it still lets due timers and promises finish.
 */
const pass = (milliseconds: number) => act(async () => jest.advanceTimersByTimeAsync(milliseconds));
const put = (place: AppStateName) =>
  act(async () => phone.modules.AppStateMonitor.change({ place }));
/**
 * Leaving closes the card's camera, and returning makes the card decide afresh whether to open it.
 */
const leaveAndReturn = async () => {
  await put('background');
  await put('active');
};
const tap = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const isCameraOn = () => scanner.state.liveCameras > 0;
const isScannerOpen = () => scanner.state.opening !== null;
const list = () => {
  const [view] = screen.container.queryAll(({ type }) => type === 'RCTScrollView');
  if (!view) {
    throw new Error('The page does not scroll');
  }
  return view;
};
const scrollTo = (y: number) =>
  fireEvent.scroll(list(), {
    nativeEvent: {
      contentOffset: { x: 0, y },
      contentSize: { width: 360, height: 2000 },
      layoutMeasurement: { width: 360, height: 700 },
    },
  });

beforeEach(async () => {
  jest.useFakeTimers();
  await phone.reset();
  phone.modules.Permissions.change({ results: { [CAMERA]: 'granted' } });
  store.dispatch(setAuthenticationState('AUTHENTICATED'));
  // The store is shared by all tests here, so the `CARD` intent that one of them sets would
  // otherwise keep the camera off in the next.
  store.dispatch(setHomeQrIntentContext('UPI'));
});
afterEach(() => jest.useRealTimers());

test('the card shows the live picture for 8 seconds, then its artwork', async () => {
  await open();
  expect(isCameraOn()).toBe(true);
  expect(screen.getByText('Enter UPI ID')).toBeTruthy();
  // With the 10 ms from `open`, 7910 ms have passed here and 8110 ms after the next wait, one on
  // each side of the 8000 ms limit.
  await pass(7900);
  expect(isCameraOn()).toBe(true);
  await pass(200);
  expect(isCameraOn()).toBe(false);
  expect(screen.getByText('Pay a contact')).toBeTruthy();
});

// The offsets 5 and 6 lie on either side of the limit up to which a page counts as being at its
// top. The last row shows that `closeCamera` holds the camera back only until the app has been
// away.
test.each([
  ['at its top is on', false, 5, true],
  ['that is scrolled down is off', false, 6, false],
  ['that was opened with its camera off is on', true, 0, true],
])('after the app has come back, the camera of a page %s', async (_, closeCamera, offset, isOn) => {
  await open({ closeCamera });
  expect(isCameraOn()).toBe(!closeCamera);
  await scrollTo(offset);
  await leaveAndReturn();
  expect(isCameraOn()).toBe(isOn);
});

test('the camera goes off when the page is dragged, and when the gallery or another page covers it', async () => {
  await open();
  await tap('Gallery');
  expect(isCameraOn()).toBe(false);
  await leaveAndReturn();
  await fireEvent(list(), 'scrollBeginDrag');
  expect(isCameraOn()).toBe(false);
  await leaveAndReturn();
  expect(isCameraOn()).toBe(true);
  await act(async () => navigationRef.navigate('other' as never));
  expect(isCameraOn()).toBe(false);
  // Regaining focus isn't enough to reopen the camera. It takes a return of the whole app, or a
  // change of the permission.
  await act(async () => navigationRef.goBack());
  expect(isCameraOn()).toBe(false);
});

test.each([
  ['goes on if nothing is chosen', () => undefined, true],
  [
    'stays off if a picture is chosen',
    () => scanner.raise('onUriResolved', { uri: 'a.png' }),
    false,
  ],
])('after the gallery, the camera %s', async (_, pick, isOn) => {
  let settle: () => void = () => undefined;
  // The promise's executor runs at once, so `settle` is already the real resolver when the gallery
  // opens. Until it is called, the gallery counts as open.
  phone.answer('QRScannerModule', 'openGallery', new Promise((resolve) => (settle = resolve)));
  await open();
  await tap('Gallery');
  await leaveAndReturn();
  // The app is in front again, but the gallery hasn't answered. If the camera opened now, it could
  // scan a code in view instead of the chosen picture.
  expect(isCameraOn()).toBe(false);
  await act(async () => {
    // The picture has to arrive before the gallery settles: settling lets the card reconsider its
    // camera, and by then it must know that a picture is being read.
    pick();
    settle();
  });
  expect(isCameraOn()).toBe(isOn);
});

test('if the gallery never answers, a tap on the card makes the camera usable again', async () => {
  phone.answer('QRScannerModule', 'openGallery', new Promise(() => undefined));
  await open();
  await tap('Gallery');
  await leaveAndReturn();
  // This tap has to end the wait for the gallery's answer, or the last return would leave the
  // camera off for good.
  await tap('Scan any QR');
  await pass(250);
  expect(isScannerOpen()).toBe(true);
  await act(async () => scanner.calls.report('onScanBackPress'));
  await leaveAndReturn();
  expect(isCameraOn()).toBe(true);
});

test('the camera stays off for a user who came for a card, until they have opened the scanner', async () => {
  store.dispatch(setHomeQrIntentContext('CARD'));
  await open();
  expect(isCameraOn()).toBe(false);
  await tap('Scan any QR');
  await pass(250);
  expect(isScannerOpen()).toBe(true);
  await act(async () => scanner.calls.report('onScanBackPress'));
  // Closing the scanner doesn't start the card's camera. Having opened it only lifts the block,
  // which shows at the next return.
  expect(isCameraOn()).toBe(false);
  await leaveAndReturn();
  expect(isCameraOn()).toBe(true);
});

test('the full-screen scanner has the camera to itself', async () => {
  await open();
  await tap('Scan any QR');
  await tap('Scan any QR');
  // Between the tap and the opening neither camera runs: the card has released its own, and the
  // scanner is still waiting. The second tap falls into this gap and must not open another
  // scanner.
  expect([isScannerOpen(), isCameraOn()]).toEqual([false, false]);
  await pass(250);
  expect(isScannerOpen()).toBe(true);
  await leaveAndReturn();
  expect(isCameraOn()).toBe(false);
  expect(phone.calls('QRScannerModule', 'showQRScanner')).toHaveLength(1);
  // The card's own camera doesn't take over when the scanner closes.
  await act(() => scanner.calls.hideQRScanner());
  expect(isCameraOn()).toBe(false);
});

test('a page that closes right after the tap opens no scanner', async () => {
  await open();
  await tap('Scan any QR');
  await screen.unmount();
  // Long enough for the scanner to have opened, as the other tests show, so a delayed opening that
  // outlived the page would be noticed.
  await pass(250);
  expect(isScannerOpen()).toBe(false);
});

test('the route parameter showScanner opens the scanner once', async () => {
  await open({ showScanner: true });
  expect([isScannerOpen(), isCameraOn()]).toEqual([true, false]);
  // The parameter is set back to false once it is used, so the same route doesn't open the scanner
  // again.
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ showScanner: false });
});

test('after a code that is no payment code, a sheet says so and the camera stays off', async () => {
  await open();
  await act(async () => scanner.change({ inView: 'code', code: 'https://example.com' }));
  expect(screen.getByText("We couldn't scan this QR")).toBeTruthy();
  // A code that comes into view now would open its page behind the sheet.
  await act(async () => scanner.change({ inView: 'nothing' }));
  await leaveAndReturn();
  expect(isCameraOn()).toBe(false);
  await act(async () => fireEvent.press(screen.getByText('Try again')));
  expect(screen.queryByText("We couldn't scan this QR")).toBeNull();
  expect(isCameraOn()).toBe(false);
  const reasons = phone.events.flatMap(({ name, attributes }) =>
    name === 'qr_scan_failed_bs_load' ? [attributes?.failure_reason] : [],
  );
  expect(new Set(reasons)).toEqual(new Set(['unrecognized_format']));
});

test('the camera permission is asked for once, and a tap asks again, then opens the settings or scanner', async () => {
  const { Permissions } = phone.modules;
  // `results` is the state before anyone asks, and `answers` is what a request will yield. Empty
  // results make the page ask when it opens.
  Permissions.change({ results: {}, answers: { [CAMERA]: 'denied' } });
  await open();
  expect(phone.calls('Permissions', 'requestMultiple')).toHaveLength(1);
  await tap('Scan any QR');
  await pass(0);
  await act(async () => fireEvent.press(screen.getByText('Cancel')));
  expect(screen.queryByText('Open settings')).toBeNull();
  Permissions.change({ results: { [CAMERA]: 'granted' } });
  await tap('Scan any QR');
  await pass(0);
  expect([isScannerOpen(), isCameraOn()]).toEqual([true, false]);
});

test('raising the phone turns the camera on, and laying it down turns it off', async () => {
  const config = remoteValue(JSON.stringify({ isEnabled: true, shouldCheckAllowList: false }));
  store.dispatch(updateConfigStore({ gravity_sensor_config: config }));
  const hold = (isUpright: boolean) =>
    act(async () => phone.modules.GravitySensorModule.change({ isUpright }));
  await open({ closeCamera: true });
  await hold(true);
  expect(isCameraOn()).toBe(true);
  // After 50 ms the sensor is still in its 100 ms pause, so laying the phone down is ignored and
  // the camera stays on. The pause isn't prolonged by ignored events.
  await pass(50);
  await hold(false);
  expect(isCameraOn()).toBe(true);
  await pass(100);
  // The simulated phone has been lying down since the ignored event, so it's raised again first.
  // The next change comes exactly 100 ms later, which is no longer within the pause, and closes
  // the camera.
  await hold(true);
  await pass(100);
  await hold(false);
  expect(isCameraOn()).toBe(false);
});

test('scrolling doesn’t render the page again', async () => {
  await open({ closeCamera: true });
  // Drops the renders of mounting, so that only those caused by scrolling count. The camera is
  // kept closed because its own state changes would render too.
  onDraw.mockClear();
  for (const y of [10, 100, 200, 300]) {
    await scrollTo(y);
  }
  expect(onDraw).not.toHaveBeenCalled();
});
