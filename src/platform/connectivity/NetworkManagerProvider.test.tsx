/*
 * Renders the provider over a simulated phone, a fake download and remote config values, and
 * checks when speed tests start, repeat and stop, and what `useNetworkState` then returns. A test
 * finds the network slow if `downloadTime` exceeds the threshold of 3 seconds. The wrapper reads
 * `config` while it renders, so a later `configure` needs a rerender to take effect.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useEffect, type PropsWithChildren } from 'react';
import { phone } from '@/native/simulated/phone';
import { DefaultConnectionManagerConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import { RemoteConfigContext } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { remoteValue, type RemoteValues } from '@/platform/remoteConfig/RemoteConfigSlice';
import { NetworkManagerProvider, useNetworkState } from './NetworkManagerProvider';

/** Milliseconds that the speed test's download takes. */
let downloadTime = 0;
/**
 * `downloadTime` is read when a download starts, so changing it doesn't shorten one that is
 * already running.
 */
const download = jest.fn(async () => {
  await new Promise((resolve) => setTimeout(resolve, downloadTime));
  return new Response('x');
});

const allOn = {
  weakConnectionCheckEnabled: 'true',
  isNetworkSlowCheckEnabled: 'true',
  connectionManagerConfig: JSON.stringify(DefaultConnectionManagerConfig),
};
/**
 * `JSON.stringify` leaves out fields that are undefined, so a change to undefined removes the
 * setting.
 */
const withConfig = (change: object) => ({
  ...allOn,
  connectionManagerConfig: JSON.stringify({ ...DefaultConnectionManagerConfig, ...change }),
});

let config: RemoteValues | null = null;
function configure(texts: Record<string, string>) {
  config = Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, remoteValue(text)]));
}

beforeEach(async () => {
  await phone.reset();
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(globalThis, 'fetch').mockImplementation(download);
  download.mockClear();
  downloadTime = 100;
  configure(allOn);
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const wrapper = ({ children }: PropsWithChildren) => (
  <RemoteConfigContext value={{ config }}>
    <NetworkManagerProvider>{children}</NetworkManagerProvider>
  </RemoteConfigContext>
);
const start = (use = useNetworkState) => renderHook(use, { wrapper });
/**
 * The async variant lets promises settle between timers, which the chain from download to result
 * needs, and `act` applies the state updates.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const switchTo = (network: 'wifi' | '2g' | '3g' | 'offline') =>
  act(async () => phone.modules.Connectivity.change({ network }));

test('useNetworkState throws outside of its provider', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await expect(renderHook(useNetworkState)).rejects.toThrow(
    'useNetworkState must be used within a NetworkManagerProvider',
  );
});

test('a 2G connection is weak, and the result stays when the check is switched off', async () => {
  const { result, rerender } = await start();
  expect(result.current).toMatchObject({ isConnected: true, isWeakConnection: false });
  await switchTo('2g');
  expect(result.current.isWeakConnection).toBe(true);
  configure({ ...allOn, weakConnectionCheckEnabled: 'false' });
  await rerender(undefined);
  // With the check on, 3G would reset the flag to false. The record changes, but the flag keeps
  // its last value.
  await switchTo('3g');
  expect(result.current).toMatchObject({
    isWeakConnection: true,
    networkState: { details: { cellularGeneration: '3g' } },
  });
});

// The 2G record arrives while the check still counts as off, so the monitor has to judge the
// stored record again once the settings turn the check on.
test('the current connection is checked when the settings arrive', async () => {
  config = null;
  phone.modules.Connectivity.change({ network: '2g' });
  const { result, rerender } = await start();
  expect(result.current.isWeakConnection).toBe(false);
  configure(allOn);
  await rerender(undefined);
  expect(result.current.isWeakConnection).toBe(true);
});

test('a requested speed test starts after 2 seconds, and the next can run after 10 minutes', async () => {
  // An effect requests the test, as it does in the app's first view.
  const { result } = await start(() => {
    const state = useNetworkState();
    const { checkIsNetworkSlow } = state;
    // This request would be lost if the provider didn't apply its settings earlier, in a layout
    // effect.
    useEffect(checkIsNetworkSlow, [checkIsNetworkSlow]);
    return state;
  });
  await pass(1999);
  expect(download).not.toHaveBeenCalled();
  await pass(1);
  expect(download).toHaveBeenCalledTimes(1);
  // Only 2 seconds have passed since the first request, so this one is ignored. Otherwise a second
  // download would start during the next wait.
  result.current.checkIsNetworkSlow();
  await pass(598_000);
  expect(download).toHaveBeenCalledTimes(1);
  // The last wait ended at 2000 + 598,000 = 600,000 ms after the first request. One more is
  // needed, because the time passed must exceed the limit, not just reach it.
  await pass(1);
  result.current.checkIsNetworkSlow();
  await pass(2000);
  expect(download).toHaveBeenCalledTimes(2);
});

test.each([
  ['the check switched off', { ...allOn, isNetworkSlowCheckEnabled: 'false' }],
  ['no settings', { ...allOn, connectionManagerConfig: '' }],
  ['invalid settings', { ...allOn, connectionManagerConfig: '{' }],
  ['no time set between tests', withConfig({ slowNetworkCheckTTL: undefined })],
])('with %s a requested speed test does not run', async (_, texts) => {
  configure(texts);
  const { result } = await start();
  result.current.checkIsNetworkSlow();
  // Far longer than the 2 seconds after which a permitted test would start.
  await pass(10_000);
  expect(download).not.toHaveBeenCalled();
});

test('a slow network is tested five more times, and stays slow until a test finds it fast', async () => {
  downloadTime = 60_000;
  const { result } = await start();
  result.current.checkIsNetworkSlow();
  // The wait before the test, then the threshold at which it is judged slow.
  await pass(2000 + 3000);
  expect(result.current.isNetworkSlow).toBe(true);
  // Each retest takes a pause of 5000 ms and the threshold of 3000 ms. With the first test, five
  // of them make six downloads.
  await pass(5 * (5000 + 3000));
  expect(download).toHaveBeenCalledTimes(6);
  // No retest is left to run. The six downloads also end in this time, but their tests are already
  // judged, so the network doesn't turn fast.
  await pass(100_000);
  expect(download).toHaveBeenCalledTimes(6);
  expect(result.current.isNetworkSlow).toBe(true);

  downloadTime = 100;
  // Losing the connection starts a test without the 2-second wait, so 100 ms are enough for its
  // result.
  await switchTo('offline');
  await pass(100);
  expect(result.current.isNetworkSlow).toBe(false);
});

test('no more tests follow once the network is found to be fast again', async () => {
  downloadTime = 60_000;
  const { result } = await start();
  result.current.checkIsNetworkSlow();
  await pass(2000 + 3000);
  downloadTime = 100;
  // The retest starts after the pause and ends 100 ms later. Its result stops the polling, which
  // leaves two downloads in all.
  await pass(5000 + 100);
  expect(result.current.isNetworkSlow).toBe(false);
  await pass(60_000);
  expect(download).toHaveBeenCalledTimes(2);
});

// A test needs a change from connected to not connected. At the start the state is still unknown,
// so a first record that says offline isn't a loss.
test('a lost connection starts a speed test, but an app that starts offline runs none', async () => {
  phone.modules.Connectivity.change({ network: 'offline' });
  const { result } = await start();
  expect(result.current.isConnected).toBe(false);
  expect(download).not.toHaveBeenCalled();
  await switchTo('wifi');
  await switchTo('offline');
  expect(download).toHaveBeenCalledTimes(1);
});

// The times fall 1 second into each phase: the wait of 2000 ms, the test of up to 3000 ms, and the
// pause of 5000 ms before a retest.
test.each([
  ['the wait before a test', 1000],
  ['a test', 2000 + 1000],
  ['the wait for the next test', 2000 + 3000 + 1000],
])('a provider that is unmounted during %s leaves nothing running', async (_, time) => {
  downloadTime = 60_000;
  const { result, unmount } = await start();
  result.current.checkIsNetworkSlow();
  await pass(time);
  await unmount();
  const downloads = download.mock.calls.length;
  // In the last case the first test has already warned of its timeout, and only later warnings
  // matter here.
  jest.mocked(console.warn).mockClear();
  // Unmounting cancels the tests but not the fake download, whose own timer of 60 seconds must run
  // out before the timers are counted.
  await pass(100_000);
  expect(download).toHaveBeenCalledTimes(downloads);
  expect(console.warn).not.toHaveBeenCalled();
  expect(jest.getTimerCount()).toBe(0);
});
