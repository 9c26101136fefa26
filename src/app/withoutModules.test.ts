import { createPayer, type Payer } from '@/money/payments/tests/faults/payer';
import type { ModuleName } from '@/native/simulated/defineModule';
import type * as Simulated from '@/native/simulated/phone';
import type { System } from '@/testing/wholeApp';

/** Modules that no library implements. A release may lack the app's own native code for them. */
const missing: readonly ModuleName[] = [
  'AuthModule',
  'BranchSdk',
  'FirebaseAnalytics',
  'FirebaseCrashlytics',
  'FirebaseRemoteConfig',
  'FreshChat',
  'FreshchatSdk',
  'MoEngageSdk',
  'NetworkModule',
  'NewRelicAgent',
  'OTPCaptureModule',
  'RemoteConfigModule',
  'RiloUpiHandlerModule',
  'SMSModule',
  'TraceRouteModule',
  'UPIPayHandlerModule',
  'UpswingSdkModule',
  'VurorovInsight',
];
const missingOfDevice = [
  'getSimSlotInfo',
  'startListeningForSimCardChanges',
  'startListeningForSMSReceived',
  'stopListeningForSMSReceived',
] as const;

function removeModules(): void {
  jest.doMock('@/native/simulated/phone', () => {
    const { phone } = jest.requireActual<typeof Simulated>('@/native/simulated/phone');
    missing.forEach((name) => phone.remove(name));
    missingOfDevice.forEach((call) => phone.remove('DeviceModule', call));
    return { phone };
  });
}

/**
 * Without these modules, the app can't tell whether an iPhone's screen is being recorded, so it
 * doesn't start the action.
 */
const guarded = 'Something went wrong, please try again';

/** Things that a user tries, each with the message that must appear. */
const attempts: [(payer: Payer) => Promise<void>, android: string, ios?: string][] = [
  [tapOn('/dev/services', 'All topics'), 'Help can’t be opened'],
  [tapOn('/cards/home', 'Partner card'), 'The partner’s cards can’t be opened'],
  [tapOn('/upi/onboard/upi_accounts', 'Check balance'), 'Transaction failed, please retry again'],
  [tapOn('/dev/pay', 'Load ₹500'), 'Error while registering UPI Lite!', guarded],
  [
    async (payer) => {
      await payer.choosePayee('Meera Iyer', 60);
      await payer.tap('Pay ₹60');
    },
    'Transaction failed, please try again',
    guarded,
  ],
  [
    async (payer) => {
      await tapOn('/upi/onboard/upi_accounts', 'Set a UPI PIN')(payer);
      await payer.type('Last 6 digits of the debit card', '123456');
      await payer.type('Valid until', '1230');
      await payer.tap('Continue');
    },
    'Transaction failed, please try again',
    guarded,
  ],
  [
    async (payer) => {
      await payer.start('upi://pay?pa=meera@kavora&pn=Meera%20Iyer&am=60');
      await payer.see('Pay ₹60');
      await payer.tapLabel(/^(Go back|Back)$/);
      await payer.tap('Yes');
    },
    'Please go back to the other app yourself',
  ],
];

function tapOn(page: string, text: string) {
  return async (payer: Payer) => {
    payer.goTo(page);
    await payer.tap(text);
  };
}

test.each<System>(['android', 'ios'])(
  'on %s, a missing module affects only its own feature, and the user gets a message',
  async (system) => {
    for (const level of ['log', 'warn', 'error'] as const) {
      jest.spyOn(console, level).mockReturnValue();
    }
    removeModules();
    const payer = await createPayer(system);
    for (const [attempt, android, ios = android] of attempts) {
      await attempt(payer);
      await payer.see(system === 'ios' ? ios : android);
      // The message has to disappear, so that it isn't taken for the next one.
      await payer.pass(3000);
      expect(payer.findLabel('Loading')).toBeUndefined();
    }
    await payer.start();
    await payer.tap('History');
    await payer.seeLabel(/^Meera Iyer, ₹350/);

    payer.goTo('/profile');
    await payer.tap('Log out');
    await payer.tap('Continue as 9000000002');
    await payer.see('Hello, Kabir');
    payer.goTo('/upi/onboard/sim_select');
    if (system === 'ios') {
      await payer.tap('Continue');
    }
    await payer.see(
      system === 'ios' ? 'Unable to send SMS' : /^Kindly make sure you have an active SIM/,
    );
  },
);
