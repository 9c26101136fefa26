/*
 * Checks the remote settings provider with simulated native modules and a fake clock. A helper
 * loads the provider for one system and overrides two remote values; the tests then mount it and
 * move the clock by hand. They cover the change from built-in to remote ledger settings, the later
 * start on iOS, and the error that the hooks throw without a provider.
 */
import { act, render, renderHook } from '@testing-library/react-native';
import { loadAs } from '@/testing/phoneVariants';
import { DefaultTxnLedgerConfig } from './defaults';
import { useRemoteConfig, useTxnLedgerRemoteConfig } from './FirebaseRemoteConfigProvider';

/** The provider and its hook on a phone whose remote settings differ from the built-in ones. */
function start(system: 'android' | 'ios') {
  return loadAs(system, () => {
    const { phone } =
      require('@/native/simulated/phone') as typeof import('@/native/simulated/phone');
    const { holdStore } = require('@/platform/storeRef') as typeof import('@/platform/storeRef');
    const { FirebaseRemoteConfigProvider, useTxnLedgerRemoteConfig: useLedgerConfig } =
      require('./FirebaseRemoteConfigProvider') as typeof import('./FirebaseRemoteConfigProvider');

    holdStore({ getState: () => ({ Device: {} }), dispatch: jest.fn() } as never);
    phone.modules.FirebaseRemoteConfig.change({
      overrides: { transaction_ledger_config: '{"limit":1}', ml_kit_ios: 'true' },
    });
    return { FirebaseRemoteConfigProvider, phone, useLedgerConfig };
  });
}

/**
 * Moving the clock inside act lets pending promises and the state updates they cause finish before
 * the next expectation.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('views read the built-in ledger settings until the remote ones arrive', async () => {
  const { FirebaseRemoteConfigProvider, useLedgerConfig } = start('android');
  // The hook callback runs on each render, so this list keeps the limits in render order.
  const limits: number[] = [];
  await renderHook(() => limits.push(useLedgerConfig().limit), {
    wrapper: FirebaseRemoteConfigProvider,
  });
  // Android sets no start timer, so zero milliseconds are enough: the call only lets pending
  // promises settle.
  await pass(0);
  expect(limits[0]).toBe(DefaultTxnLedgerConfig.limit);
  expect(limits.at(-1)).toBe(1);
});

test('on iOS the load starts 100 ms later and passes the ML Kit flag to native code', async () => {
  const { FirebaseRemoteConfigProvider, phone } = start('ios');
  await render(<FirebaseRemoteConfigProvider />);
  await pass(99);
  expect(phone.calls('FirebaseRemoteConfig')).toEqual([]);
  // 99 + 1 reaches the 100 ms delay exactly.
  await pass(1);
  expect(phone.modules.RemoteConfigModule.state.isMLKitEnabled).toBe(true);
});

test.each([useRemoteConfig, useTxnLedgerRemoteConfig])(
  '%p throws outside of the provider',
  async (useHook) => {
    // React reports errors thrown during rendering to the console; the mock keeps the expected one
    // out of the test output.
    jest.spyOn(console, 'error').mockImplementation(() => undefined);
    await expect(renderHook(() => useHook())).rejects.toThrow(
      'useRemoteConfig must be used within a FirebaseRemoteConfigProvider',
    );
  },
);
