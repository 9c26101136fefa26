import { Branch } from './Branch';

import { phone } from '@/native/simulated/phone';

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
