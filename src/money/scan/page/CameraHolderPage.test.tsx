/*
 * Tests a page built around a camera, from its opening to the full-screen scanner, the error
 * sheets and the pill. The page is mounted with the store, remote config and a navigator on a
 * simulated phone, whose permissions, app state, sensor and code in view the tests change. Results
 * are read from the simulated scanner, where the page's own camera and the full-screen scanner are
 * tracked separately. Fake timers make the delays exact, and whatever the page reads at its start
 * has to be set before `open`.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Profiler } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import type { AppStateName } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { FirebaseRemoteConfigProvider } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { setAuthenticationState } from '@/session/AuthSlice';
import { CameraHolderPage } from './CameraHolderPage';

const CAMERA = 'android.permission.CAMERA';
const scanner = phone.modules.QRScannerModule;
const Stack = createStackNavigator<{ scan: Partial<PageRouteParams>; other: undefined }>();
const page = { slots: [{ widget: { type: 'QRCODE_SCANNER_WIDGET', data: {} } }] };
/**
 * Called whenever something inside the page renders, which lets the last test show that scrolling
 * causes no render.
 */
const onDraw = jest.fn();

const ScanPage = () => (
  <Profiler id="page" onRender={onDraw}>
    <CameraHolderPage page={page} url="/scan" isLoading={false} onRefresh={jest.fn()} />
  </Profiler>
);

const OtherPage = () => null;

async function open(params: Partial<PageRouteParams> = {}) {
  await render(
    <Provider store={store}>
      <FirebaseRemoteConfigProvider>
        <ContentComponentProvider>
          <NavigationContainer ref={navigationRef}>
            <Stack.Navigator screenOptions={{ animation: 'none' }}>
              <Stack.Screen name="scan" component={ScanPage} initialParams={params} />
              <Stack.Screen name="other" component={OtherPage} />
            </Stack.Navigator>
          </NavigationContainer>
        </ContentComponentProvider>
      </FirebaseRemoteConfigProvider>
    </Provider>,
  );
  // Moves the clock by nothing, but lets pending promises and due timers finish, so that the page
  // has settled before the first check.
  await pass(0);
}

const pass = (milliseconds: number) => act(async () => jest.advanceTimersByTimeAsync(milliseconds));
const put = (place: AppStateName) =>
  act(async () => phone.modules.AppStateMonitor.change({ place }));
const tap = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const isCameraOn = () => scanner.state.liveCameras > 0;
const isScannerOpen = () => scanner.state.opening !== null;

beforeEach(async () => {
  jest.useFakeTimers();
  await phone.reset();
  phone.modules.Permissions.change({ results: { [CAMERA]: 'granted' } });
  store.dispatch(setAuthenticationState('AUTHENTICATED'));
});
afterEach(() => jest.useRealTimers());

test('the camera runs for 8 seconds when the app comes back, but not when the page does', async () => {
  // `closeCamera` keeps the camera off at the start, so what turns it on below can only be the
  // app's return.
  await open({ closeCamera: true });
  expect(isCameraOn()).toBe(false);
  await put('background');
  await put('active');
  expect(isCameraOn()).toBe(true);
  await pass(7_900);
  expect(isCameraOn()).toBe(true);
  await pass(200);
  expect(isCameraOn()).toBe(false);
  await act(async () => navigationRef.navigate('other' as never));
  // The other page covered this one, but the app never left the front, so coming back isn't a
  // reason to start the camera.
  await act(async () => navigationRef.goBack());
  expect(isCameraOn()).toBe(false);
});

test('a tap turns the camera off and opens the full-screen scanner', async () => {
  await open();
  await tap('Scan');
  // The second tap arrives while the scanner is waiting to open, and must neither turn the camera
  // back on nor disturb the opening.
  await tap('Scan');
  expect(isCameraOn()).toBe(false);
  // The scanner opens between 240 and 260 ms after the tap that turned the camera off.
  await pass(240);
  expect(isScannerOpen()).toBe(false);
  await pass(20);
  expect(isScannerOpen()).toBe(true);
  await put('background');
  // The app's return normally starts the camera, but not while the full-screen scanner covers it.
  await put('active');
  expect(isCameraOn()).toBe(false);
  await act(async () => scanner.calls.report('onScanBackPress'));
  expect([isScannerOpen(), isCameraOn()]).toEqual([false, false]);
  await tap('Scan');
  // The camera is already off this time, and the scanner opens without the delay.
  await pass(0);
  expect(isScannerOpen()).toBe(true);
});

test('the route parameter showScanner opens the scanner once', async () => {
  await open({ showScanner: true });
  expect([isScannerOpen(), isCameraOn()]).toEqual([true, false]);
  // Set back to false after use, so that the scanner doesn't open again from the same route.
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ showScanner: false });
});

test('after a code that is no payment code, the full-screen scanner opens for another try', async () => {
  await open();
  await act(async () => scanner.change({ inView: 'code', code: 'https://example.com' }));
  expect(isCameraOn()).toBe(false);
  expect(screen.getByText("We couldn't scan this QR")).toBeTruthy();
  // Takes the code out of view, so that it can't be scanned a second time once the app is back.
  await act(async () => scanner.change({ inView: 'nothing' }));
  await put('background');
  await put('active');
  expect(isCameraOn()).toBe(false);
  await act(async () => fireEvent.press(screen.getByText('Retry')));
  // Much shorter than the delay after a tap on a running camera: the failed scan has already
  // turned it off.
  await pass(50);
  expect(isScannerOpen()).toBe(true);
});

test('if the camera is blocked, a tap leads to the settings, and from there to the scanner', async () => {
  phone.modules.Permissions.change({ results: {}, answers: { [CAMERA]: 'denied' } });
  await open();
  // The refusal at the opening shows no sheet. Only a tap, which asks for the camera again, leads
  // to the settings.
  expect(screen.queryByText('Open settings')).toBeNull();
  await tap('Scan');
  await pass(0);
  expect(screen.getByText('Open settings')).toBeTruthy();

  await put('background');
  // The permission changes while the app is away, as it does when the user grants it in the
  // settings. On the return the sheet closes and the scanner opens without another tap.
  phone.modules.Permissions.change({ results: { [CAMERA]: 'granted' } });
  await put('active');
  await pass(200);
  expect(screen.queryByText('Open settings')).toBeNull();
  expect([isScannerOpen(), isCameraOn()]).toEqual([true, false]);
});

test('the sheet about the settings covers no other page, and stays closed once it is refused', async () => {
  phone.modules.Permissions.change({ results: { [CAMERA]: 'blocked' } });
  await open();
  await act(async () => navigationRef.navigate('other' as never));
  // Elements of a covered screen count as hidden and are skipped by default, so a plain query
  // would find nothing even if the sheet were still there.
  expect(screen.queryByText('Open settings', { includeHiddenElements: true })).toBeNull();
  await act(async () => navigationRef.goBack());
  await tap('Cancel');
  // The permission is still blocked, so this return could bring the sheet up again. The refusal
  // has to outlast it.
  await put('background');
  await put('active');
  await pass(200);
  expect(screen.queryByText('Open settings')).toBeNull();
});

test('raising the phone keeps the camera on until the phone is laid down', async () => {
  const config = JSON.stringify({ isEnabled: true, shouldCheckAllowList: false });
  // Set on the simulated phone before `open`, because the remote config provider in the tree takes
  // the settings from there.
  phone.modules.FirebaseRemoteConfig.change({ overrides: { gravity_sensor_config: config } });
  const hold = (isUpright: boolean) =>
    act(async () => phone.modules.GravitySensorModule.change({ isUpright }));
  await open();
  expect(isCameraOn()).toBe(false);
  await hold(true);
  // Far beyond the 8 seconds after which the camera otherwise closes by itself. When the sensor
  // has opened it, only laying the phone down ends it here.
  await pass(60_000);
  expect(isCameraOn()).toBe(true);
  await hold(false);
  expect(isCameraOn()).toBe(false);
  await put('background');
  // The phone was laid down before, so this is a real change, but one that must have no effect
  // while the app is in the background.
  await hold(true);
  expect(isCameraOn()).toBe(false);
});

function findBody() {
  const [body] = screen.container.queryAll(({ type }) => type === 'RCTScrollView');
  if (!body) {
    throw new Error('The page does not scroll');
  }
  return body;
}

test('the pill opens the scanner only after the page has been scrolled down', async () => {
  await open({ closeCamera: true });
  // The pill is in the tree from the start and can be found by its role, so the page itself has to
  // ignore the press until it has been scrolled.
  await tap('zeniUPI');
  expect(isScannerOpen()).toBe(false);
  // The page learns its offset here from the end of the scroll's momentum. No other scroll event
  // is sent.
  await fireEvent(findBody(), 'momentumScrollEnd', { nativeEvent: { contentOffset: { y: 60 } } });
  await tap('zeniUPI');
  await pass(0);
  expect(isScannerOpen()).toBe(true);
});

test('scrolling doesn’t render the page again', async () => {
  await open();
  const body = findBody();
  // Starting the drag turns the camera off, which may render the page. It therefore happens before
  // the counter is cleared, and only the scroll events after it are measured.
  await fireEvent(body, 'scrollBeginDrag');
  expect(isCameraOn()).toBe(false);
  onDraw.mockClear();
  for (const y of [10, 100, 200, 300]) {
    await fireEvent.scroll(body, { nativeEvent: { contentOffset: { x: 0, y } } });
  }
  expect(onDraw).not.toHaveBeenCalled();
});
