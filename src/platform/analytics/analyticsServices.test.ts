/*
 * Checks the service wrappers by making simulated native modules fail or by reading back the calls
 * they recorded. The phone is shared by the tests in this file, so it is reset before each one.
 */
import { phone } from '@/native/simulated/phone';
import { version } from '../../../package.json';
import { Branch, initializeNewRelic, nativeAnalyticsManager } from './analyticsServices';

beforeEach(() => phone.reset());

test('init throws if the start fails, while a failed update of the user is only logged', async () => {
  const log = jest.spyOn(console, 'log').mockImplementation(() => undefined);
  const error = new Error('no');
  phone.reject('VurorovInsight', 'start', error);
  phone.reject('VurorovInsight', 'setUserId', error);

  await expect(nativeAnalyticsManager.init({ token: 't', env: 'E' }, {})).rejects.toBe(error);
  await nativeAnalyticsManager.setInitialProperties('user', {});

  // Both calls stop at their first rejected step, so neither ENV nor the user properties are
  // recorded.
  expect(phone.events).toEqual([]);
  expect(log.mock.calls).toEqual([
    ['[Insight] Failed to init Vurorov properties: ', '{"name":"Error","message":"no"}'],
  ]);
});

test('the monitoring agent does not record responses, which contain tokens', async () => {
  initializeNewRelic();
  // initializeNewRelic returns before its awaited steps finish; this wait lets all three run.
  await new Promise(setImmediate);
  expect(phone.events).toMatchObject([
    { type: 'start', attributes: { httpResponseBodyCaptureEnabled: false } },
    { type: 'appVersion', name: version },
    { type: 'trackedHeaders' },
  ]);
});

test('only click keys that count as conversions are logged', () => {
  for (const eventName of ['DeviceBindingSuccess', 'UPI_payment', 'constructor', undefined]) {
    Branch.triggerCustomEvent({ eventName });
  }
  expect(phone.calls('BranchSdk').map(({ args }) => args)).toEqual([
    [
      {
        name: 'UPI_device_binding_success',
        contentItems: [],
        alias: 'KAVORA - DeviceBindingSuccess',
        customData: {},
      },
    ],
  ]);
});
