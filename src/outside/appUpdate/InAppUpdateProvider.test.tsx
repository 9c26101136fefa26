/*
 * Tests the update banner from the remote setting to the installed update, with the app's real
 * store and a simulated update module. Time is faked, so a test moves a download forward by
 * itself. A profiler around a small page shows whether the progress renders more than the banner.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Profiler, use } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { TabBannerContext, useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { phone } from '@/native/simulated/phone';
import { remoteValue, updateConfigStore } from '@/platform/remoteConfig/RemoteConfigSlice';
import { InAppUpdateProvider } from './InAppUpdateProvider';
import { InAppUpdateWidget } from './InAppUpdateWidget';

const onDraw = jest.fn();
/**
 * The async act lets promises and state changes set off by the timers finish before the test goes
 * on.
 */
const pass = (milliseconds: number) => act(async () => jest.advanceTimersByTimeAsync(milliseconds));
const tap = (text: string) => act(async () => fireEvent.press(screen.getByText(text)));

/** Uses the banner's state like a real page, which leaves room for it and hides it on scrolling. */
function Page() {
  // Both calls subscribe the page to the banner's context, so a changed context value would render
  // it again and be counted by onDraw.
  useTabBarStyle();
  use(TabBannerContext);
  return null;
}

async function start(setting: string) {
  const in_app_update_config = remoteValue(setting);
  store.dispatch(updateConfigStore({ in_app_update_config }));
  await render(
    <Provider store={store}>
      <InAppUpdateProvider>
        <Profiler id="page" onRender={onDraw}>
          <Page />
        </Profiler>
        <InAppUpdateWidget />
      </InAppUpdateProvider>
    </Provider>,
  );
  // Lets the work that starts on mounting finish, so that the banner is ready for the test.
  await pass(0);
}

beforeEach(async () => {
  jest.useFakeTimers();
  await phone.reset();
  phone.modules.InAppUpdateModule.change({ hasUpdate: true });
});
afterEach(() => jest.useRealTimers());

test('a download renders only the banner again, and continues after a restart', async () => {
  await start('{"isEnabled":true,"resources":{}}');
  // The store takes a moment, in which the user taps again.
  phone.delay('InAppUpdateModule', 'startUpdate', 100);
  await tap('Update app');
  await tap('Update app');
  await pass(100);
  // The second tap falls into the delay of 100 ms and must not start another download.
  expect(phone.calls('InAppUpdateModule', 'startUpdate')).toHaveLength(1);
  // Forgets the renders up to here, so that only those caused by the progress count.
  onDraw.mockClear();
  await pass(2_500);
  expect(screen.getByRole('progressbar').props['aria-valuenow']).toBe(50);
  expect(onDraw).not.toHaveBeenCalled();

  await screen.unmount();
  phone.restart();
  await start('{"isEnabled":true}');
  expect(screen.getByText('Downloading new version...')).toBeTruthy();
  // The bar stood at 50 after 2,500 ms, so slightly more than the same time again completes the
  // download. This works only if it continues and doesn't start over.
  await pass(2_600);
  await tap('Install app');
  expect(phone.modules.InAppUpdateModule.state.hasUpdate).toBe(false);
});

test('an error code from the store does not change the banner', async () => {
  await start('{"isEnabled":true}');
  const event = { updateState: 'Failed', errorCode: -100 };
  // The event is raised as if by the module, without a download having been started.
  await act(async () => phone.raise('InAppUpdateModule', 'InAppUpdateEvent', event));
  expect(screen.getByText('Update app')).toBeTruthy();
});

// The first setting isn't valid JSON and must have the same effect as updates that are switched
// off.
test.each(['{', '{"isEnabled":false}'])(
  'with the setting %s, the store is not asked for updates',
  async (setting) => {
    await start(setting);
    expect(phone.calls('InAppUpdateModule')).toEqual([]);
  },
);
