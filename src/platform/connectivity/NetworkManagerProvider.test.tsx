import { act, renderHook } from '@testing-library/react-native';
import { useEffect, type PropsWithChildren } from 'react';
import { phone } from '@/native/simulated/phone';
import { DefaultConnectionManagerConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import { RemoteConfigContext } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { remoteValue, type RemoteValues } from '@/platform/remoteConfig/RemoteConfigSlice';
import { NetworkManagerProvider, useNetworkState } from './NetworkManagerProvider';

/** How long the test file takes now. */
let downloadTime = 0;
const download = jest.fn(async () => {
  await new Promise((resolve) => setTimeout(resolve, downloadTime));
  return new Response('x');
});

const allOn = {
  weakConnectionCheckEnabled: 'true',
  isNetworkSlowCheckEnabled: 'true',
  connectionManagerConfig: JSON.stringify(DefaultConnectionManagerConfig),
};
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
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const switchTo = (network: 'wifi' | '2g' | '3g' | 'offline') =>
  act(async () => phone.modules.Connectivity.change({ network }));

test('outside the provider there is no state', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await expect(renderHook(useNetworkState)).rejects.toThrow(
    'useNetworkState must be used within a NetworkManagerProvider',
  );
});

test('a 2G connection is weak; with the test off the last judgement stays', async () => {
  const { result, rerender } = await start();
  expect(result.current).toMatchObject({ isConnected: true, isWeakConnection: false });
  await switchTo('2g');
  expect(result.current.isWeakConnection).toBe(true);
  configure({ ...allOn, weakConnectionCheckEnabled: 'false' });
  await rerender(undefined);
  await switchTo('3g');
  expect(result.current).toMatchObject({
    isWeakConnection: true,
    networkState: { details: { cellularGeneration: '3g' } },
  });
});

test('a connection that was there before the settings is judged when they come', async () => {
  config = null;
  phone.modules.Connectivity.change({ network: '2g' });
  const { result, rerender } = await start();
  expect(result.current.isWeakConnection).toBe(false);
  configure(allOn);
  await rerender(undefined);
  expect(result.current.isWeakConnection).toBe(true);
});

test('a test asked for waits 2000 ms, and 10 minutes pass before the next', async () => {
  // Asked for by an effect, as the first view does.
  const { result } = await start(() => {
    const state = useNetworkState();
    const { checkIsNetworkSlow } = state;
    useEffect(checkIsNetworkSlow, [checkIsNetworkSlow]);
    return state;
  });
  await pass(1999);
  expect(download).not.toHaveBeenCalled();
  await pass(1);
  expect(download).toHaveBeenCalledTimes(1);
  result.current.checkIsNetworkSlow();
  await pass(598_000);
  expect(download).toHaveBeenCalledTimes(1);
  await pass(1);
  result.current.checkIsNetworkSlow();
  await pass(2000);
  expect(download).toHaveBeenCalledTimes(2);
});

test.each([
  ['the check off', { ...allOn, isNetworkSlowCheckEnabled: 'false' }],
  ['no settings', { ...allOn, connectionManagerConfig: '' }],
  ['settings that are no JSON', { ...allOn, connectionManagerConfig: '{' }],
  ['no time between tests', withConfig({ slowNetworkCheckTTL: undefined })],
])('with %s no test is run on demand', async (_, texts) => {
  configure(texts);
  const { result } = await start();
  result.current.checkIsNetworkSlow();
  await pass(10_000);
  expect(download).not.toHaveBeenCalled();
});

test('a slow network is tested five times more, then left marked until it is fast', async () => {
  downloadTime = 60_000;
  const { result } = await start();
  result.current.checkIsNetworkSlow();
  await pass(2000 + 3000);
  expect(result.current.isNetworkSlow).toBe(true);
  await pass(5 * (5000 + 3000));
  expect(download).toHaveBeenCalledTimes(6);
  await pass(100_000);
  expect(download).toHaveBeenCalledTimes(6);
  expect(result.current.isNetworkSlow).toBe(true);

  downloadTime = 100;
  await switchTo('offline');
  await pass(100);
  expect(result.current.isNetworkSlow).toBe(false);
});

test('a re-test that finds the network fast ends the polling', async () => {
  downloadTime = 60_000;
  const { result } = await start();
  result.current.checkIsNetworkSlow();
  await pass(2000 + 3000);
  downloadTime = 100;
  await pass(5000 + 100);
  expect(result.current.isNetworkSlow).toBe(false);
  await pass(60_000);
  expect(download).toHaveBeenCalledTimes(2);
});

test('only a connection that was there can be lost', async () => {
  phone.modules.Connectivity.change({ network: 'offline' });
  const { result } = await start();
  expect(result.current.isConnected).toBe(false);
  expect(download).not.toHaveBeenCalled();
  await switchTo('wifi');
  await switchTo('offline');
  expect(download).toHaveBeenCalledTimes(1);
});

test.each([
  ['the wait before a test', 1000],
  ['a test', 2000 + 1000],
  ['the wait for a re-test', 2000 + 3000 + 1000],
])('a provider that goes during %s leaves nothing running', async (_, time) => {
  downloadTime = 60_000;
  const { result, unmount } = await start();
  result.current.checkIsNetworkSlow();
  await pass(time);
  await unmount();
  const downloads = download.mock.calls.length;
  jest.mocked(console.warn).mockClear();
  await pass(100_000);
  expect(download).toHaveBeenCalledTimes(downloads);
  expect(console.warn).not.toHaveBeenCalled();
  expect(jest.getTimerCount()).toBe(0);
});
