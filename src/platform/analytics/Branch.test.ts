/*
 * Passes three click keys and one missing key to Branch and expects a single native call, because
 * a campaign name or an inherited property name is no key.
 */
import { phone } from '@/native/simulated/phone';
import { Branch } from './Branch';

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
