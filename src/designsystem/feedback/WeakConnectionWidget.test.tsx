/*
 * Renders the strip inside hand-made config and network contexts, so that no real monitor or
 * remote config takes part. One test walks through three states in order: offline and weak, online
 * and not weak, online and weak. Only the last may show the text and send an event.
 */
import { render, screen } from '@testing-library/react-native';
import { EventManager } from '@/platform/analytics/EventManager';
import { NetworkStateContext } from '@/platform/connectivity/NetworkManagerProvider';
import { unknownQuality, type NetworkQuality } from '@/platform/connectivity/networkQualityMonitor';
import { RemoteConfigContext } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { remoteValue } from '@/platform/remoteConfig/RemoteConfigSlice';
import { WeakConnectionWidget } from './WeakConnectionWidget';

const config = { weakConnectionCheckEnabled: remoteValue('true') };

/**
 * Whatever a call leaves out comes from `unknownQuality`, so each state in the test names only the
 * fields that matter to it.
 */
const strip = (quality: Partial<NetworkQuality>) => (
  <RemoteConfigContext value={{ config }}>
    <NetworkStateContext
      value={{ ...unknownQuality, ...quality, checkIsNetworkSlow: () => undefined }}
    >
      <WeakConnectionWidget />
    </NetworkStateContext>
  </RemoteConfigContext>
);

test('the warning is only shown on a weak connection, and is reported when it is shown', async () => {
  const report = jest.spyOn(EventManager, 'triggerGenericClientEvent').mockImplementation();
  await render(strip({ isConnected: false, isWeakConnection: true }));
  expect(screen.toJSON()).toBeNull();
  expect(report).not.toHaveBeenCalled();

  const networkState = {
    isConnected: true,
    type: 'cellular',
    details: { cellularGeneration: '2g' },
  } as const;
  // The effect in the widget depends on the two quality flags, not on `isConnected`. This step
  // drops the weak flag, so that the next one changes it and the report runs.
  await screen.rerender(strip({ isConnected: true }));
  await screen.rerender(strip({ isConnected: true, isWeakConnection: true, networkState }));
  expect(screen.getByText('Weak network! Transactions might fail')).toBeTruthy();
  expect(report.mock.calls).toEqual([
    [
      {
        eventType: 'ERROR_EVENT',
        eventName: 'WEAK_CONNECTION_WIDGET_VISIBLE',
        params: {
          isWeakConnection: true,
          isNetworkSlow: false,
          weakConnectionCheckEnabled: true,
          isNetworkSlowCheckEnabled: false,
          currentNetworkSpeed: 0,
          networkType: 'cellular',
          networkGeneration: '2g',
        },
      },
      ['Vurorov', 'Relic'],
    ],
  ]);
});
