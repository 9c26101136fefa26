/*
 * Runs `QRScannerCamera` in a real store and stack navigator on a simulated phone, and checks when
 * the camera is on and what its parent gets. Vibrations and callbacks go into one list, `heard`,
 * so an expectation also fixes their order. Tests act through props, the ref handle, button taps
 * or the phone itself, mostly by way of `settle`, and then look at `heard` and `isOn`. The store,
 * the phone and the list are shared, so they are reset before each test.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createRef, type ComponentProps } from 'react';
import { Vibration } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { goBack, push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import * as platform from '@/platform/system/platform';
import { QRScannerCamera, type QRScannerHandle } from './QRScannerCamera';

const Stack = createStackNavigator();
const camera = phone.modules.QRScannerModule;
const CODE = 'upi://pay?pa=shop@kavora';
const heard: string[] = [];
const handle = createRef<QRScannerHandle>();

type Props = Partial<ComponentProps<typeof QRScannerCamera>>;

/**
 * `showCamera` comes after the spread, so a route that asks for no camera wins over the prop. If a
 * test leaves the prop out, `undefined && …` stays undefined, which the component takes as "run
 * whenever possible".
 */
const page = (props: Props) => (
  <Provider store={store}>
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        <Stack.Screen name={Routes.BottomTab}>
          {({ route }) => (
            <QRScannerCamera
              ref={handle}
              hasCameraPermission
              onQrDetected={(text, source) => heard.push(`${text} ${source}`)}
              onQrDetectionFailed={() => heard.push('rejected')}
              {...props}
              showCamera={props.showCamera && !asksForNoCamera(route.params)}
            />
          )}
        </Stack.Screen>
        <Stack.Screen name={Routes.ErrorScreen}>{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>
  </Provider>
);
/**
 * The flag sits one level down, in the `params` inside the route's own `params`.
 */
const asksForNoCamera = (params?: { params?: { closeCamera?: boolean } }) =>
  params?.params?.closeCamera === true;
/**
 * Waits for one turn of the event loop, so that promise callbacks and the renders they cause are
 * done before the test goes on. The promise that `step` may return isn't awaited.
 */
const settle = (step: () => unknown) =>
  act(async () => {
    step();
    await new Promise(setImmediate);
  });
const show = (code: string) => settle(() => camera.change({ inView: 'code', code }));
const isOn = () => camera.state.liveCameras > 0;
/**
 * Only prepares the answer. It must be called before the gallery opens.
 */
const pick = (path: string, mime = 'image/png') =>
  phone.answer('ImagePicker', 'openImagePicker', { path, mime });

// Also undoes `jest.replaceProperty`, so `isIOS` doesn't stay true after the iOS test.
afterEach(() => jest.restoreAllMocks());
beforeEach(async () => {
  await phone.reset();
  phone.modules.Permissions.change({
    results: { 'android.permission.READ_MEDIA_IMAGES': 'granted' },
  });
  // Needed because the offline test leaves the shared store without a connection.
  store.dispatch(updateInternetConnection(true));
  heard.length = 0;
  jest
    .spyOn(Vibration, 'vibrate')
    .mockImplementation((length) => heard.push(`${String(length)} ms`));
});

test('the camera runs only while its parent wants it to', async () => {
  // Records the light at every change, because a camera that came on for a moment and went off
  // again would escape a check at the end.
  const lights: boolean[] = [];
  const stop = camera.whenChanged(() => lights.push(isOn()));
  const { rerender } = await render(page({ showCamera: false, hasCameraPermission: false }));
  // Mounts the camera view only now, with `showCamera` already false. It must not start even
  // briefly.
  await rerender(page({ showCamera: false }));
  expect(lights).not.toContain(true);
  for (const showCamera of [true, false, true]) {
    await rerender(page({ showCamera }));
    expect(isOn()).toBe(showCamera);
  }
  stop();
});

// A payment code gives a short vibration and any other code a long one, each before the callback.
test.each([
  [CODE, ['100 ms', `${CODE} CAMERA`]],
  ['https://example.com', ['200 ms', 'rejected']],
])(
  'the code %p turns the camera off, and the phone and the parent get %j',
  async (code, expected) => {
    await render(page({ showCamera: true }));
    await show(code);
    expect(heard).toEqual(expected);
    expect(isOn()).toBe(false);
  },
);

// The stack holds a single page, so `leave` can't go back and opens home with `closeCamera` set.
// Offline, `detect` skips the vibration, so `heard` holds the code alone. A second entry would
// mean that the new page had read the code too.
test('a code that is scanned offline opens home with its camera off', async () => {
  await render(page({ showCamera: true }));
  await settle(() => store.dispatch(updateInternetConnection(false)));
  await show(CODE);
  // The old page is removed when the transition ends.
  await waitFor(() => expect(isOn()).toBe(false));
  expect(heard).toEqual([`${CODE} CAMERA`]);
});

test('on iOS, the camera is off while another page is in front, even if its parent wants it on', async () => {
  // The camera follows the focus of the page only on iOS, so the effect under test does nothing
  // without this.
  jest.replaceProperty(platform, 'isIOS', true);
  await render(page({ showCamera: true }));
  for (const isCovered of [true, false]) {
    await settle(() => (isCovered ? push(Routes.ErrorScreen, { url: '/error' }) : goBack()));
    expect(isOn()).toBe(!isCovered);
  }
});

// Reads the same picture three times: with the full-screen scanner open, behind another page, and
// in front again. Only the last read counts, which also shows that the picture itself was
// readable.
test('the code in a picture is ignored once the user has gone on to another page or scanner', async () => {
  const read = () => settle(() => handle.current?.processImageFromPath(`code:${CODE}`));
  const { rerender } = await render(page({ isFullScreenScannerOpen: true }));
  await read();
  await rerender(page({}));
  await settle(() => push(Routes.ErrorScreen, { url: '/error' }));
  await read();
  expect(heard).toEqual([]);
  await settle(goBack);
  await read();
  expect(heard).toEqual(['100 ms', `${CODE} GALLERY`]);
});

test('taps on the buttons are reported', async () => {
  await render(page({ showCamera: true }));
  for (const button of ['Torch', 'Gallery', 'Back']) {
    await settle(() => fireEvent.press(screen.getByLabelText(button)));
  }
  // Each click goes to two services, so the filter keeps one of them.
  const clicks = phone.events
    .filter(({ service, name }) => service === 'VurorovInsight' && name.endsWith('_wd_it'))
    .map(({ name, attributes: { cv } }) => [name, cv]);
  // Three taps give four entries. The gallery button pauses the camera, the torch goes out with
  // it, and that is reported as 'Off' after the click on the gallery.
  expect(clicks).toEqual([
    ['FlashLightClicked_wd_it', 'On'],
    ['UploadQRClicked_wd_it', 'NA'],
    ['FlashLightClicked_wd_it', 'Off'],
    ['BackClicked_wd_it', 'NA'],
  ]);
});

describe('the gallery', () => {
  // Each row holds a name, the preparation of the picker, the expected entries in `heard`, and
  // whether the camera is on afterwards.
  test.each([
    [
      'passes on the code in a picture',
      () => pick(`code:${CODE}`),
      ['100 ms', `${CODE} GALLERY`],
      false,
    ],
    ['rejects a picture without a code', () => pick('cat'), ['200 ms', 'rejected'], false],
    ['rejects a PDF', () => pick('bill', 'application/pdf'), ['200 ms', 'rejected'], false],
    ['leaves the camera on if nothing is chosen', () => undefined, [], true],
  ])('%s', async (_, choose, expected, staysOn) => {
    await render(page({ showCamera: true }));
    choose();
    await settle(() => fireEvent.press(screen.getByLabelText('Gallery')));
    expect(heard).toEqual(expected);
    expect(isOn()).toBe(staysOn);
  });

  // The refusal opens the sheet, but the picker opens all the same and its code still arrives.
  // 'Cancel' then closes the sheet.
  test('opens even if its permission is refused, and then a sheet leads to the settings', async () => {
    phone.modules.Permissions.change({
      results: { 'android.permission.READ_MEDIA_IMAGES': 'blocked' },
    });
    await render(page({ showCamera: true }));
    pick(`code:${CODE}`);
    await settle(() => handle.current?.onGalleryPress());
    expect(heard).toEqual(['100 ms', `${CODE} GALLERY`]);
    await settle(() => fireEvent.press(screen.getByText('Cancel')));
    expect(screen.queryByText('Open settings')).toBeNull();
  });

  test('keeps the camera off until it closes, and then the parent decides', async () => {
    const { rerender } = await render(page({ showCamera: true }));
    for (const showCamera of [false, true]) {
      // Stays pending, so the gallery remains open until the test rejects the promise.
      const gallery = Promise.withResolvers<never>();
      phone.answer('ImagePicker', 'openImagePicker', gallery.promise);
      await settle(() => handle.current?.onGalleryPress());
      // On some phones, the gallery sends the app to the background.
      await rerender(page({ showCamera: false }));
      // When this turns `showCamera` from false to true, the camera would normally resume. Here
      // `isPicking` holds it back.
      await rerender(page({ showCamera }));
      expect(isOn()).toBe(false);
      await settle(() => gallery.reject(new Error('closed')));
      // With `showCamera` false, closing the gallery leaves the camera off. With true, `onNothing`
      // resumes it.
      expect(isOn()).toBe(showCamera);
    }
  });
});
