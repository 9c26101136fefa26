import type { RootState } from '@/app/store';
import type { ActionResponse } from '@/network/wire/answer';
import type { IntentCloseData } from '@/network/wire/payment';
import { loadAs } from '@/testing/phoneVariants';

jest.useFakeTimers();

type System = 'android' | 'ios';

/** The native modules that get the result of a payment. */
const receivers = ['UPIPayHandlerModule', 'UpswingSdkModule'];

/** The app on Android or iOS, with a log of the pages and native calls that a result leads to. */
function createApp(system: System) {
  const start = Date.now();
  const log: unknown[][] = [];
  const note = (...entry: unknown[]) => void log.push([Date.now() - start, ...entry]);
  const Auth = { departures: 0, authenticationState: 'AUTHENTICATED' };
  const routes: object[] = [];
  jest.doMock('@/navigation/navigationService', () => ({
    openRoutes: () => routes,
    resetNavigationStack: (route: string, { url }: { url: string }) => note(route, url),
  }));
  jest.doMock('@/serverPages/actions/askBackend', () => ({
    callBackend: () => new Promise(() => undefined),
  }));
  const app = loadAs(system, () => {
    const { phone } =
      require('@/native/simulated/phone') as typeof import('@/native/simulated/phone');
    const { holdStore } = require('@/platform/storeRef') as typeof import('@/platform/storeRef');
    const { IntentPayUtil } = require('./IntentPayUtil') as typeof import('./IntentPayUtil');
    holdStore({
      getState: () => ({ Auth, Device: {} }) as RootState,
      dispatch: jest.fn(),
      subscribe: () => () => undefined,
    });
    let calls = 0;
    phone.whenChanged(() => {
      const made = phone.callLog.filter(({ module }) => receivers.includes(module));
      made.slice(calls).forEach(({ call, args }) => note(call, ...args));
      calls = made.length;
    });
    const { rootBackContext: backContext } =
      require('@/navigation/backKey') as typeof import('@/navigation/backKey');
    return { util: IntentPayUtil.getInstance(), phone, backContext };
  });
  return { ...app, Auth, log, routes };
}

const SUCCESS = { intentPayData: { Status: 'SUCCESS' }, intentClosePageTimeout: 3000 };
const abandoned = { Status: 'FAILURE', intentUpiUri: 'upi://pay?pa=a@b' };
const TIMEOUT = {
  intentPayData: abandoned,
  intentClosePageTimeout: 300_000,
  isClientIntentTimeout: true,
};
const IN_APP = { intentPayData: {}, isInAppIntent: true };
const ownLinks = { deeplink: 'a://b', deeplinkIos: 'c://d' };
const partnerCards = expect.stringContaining('VIEW_PAYMENT_ENQUIRY') as string;

const toPhone = 'closeActivityWithDataAfterTimeout';
const toAsker = 'passUPITxnDataMap';
const toPartner = 'initializeSdkViaDeepLink';
const home = (time: number) => [time, 'home', '/homepage'];

// The second result follows one second after the first.
test.each<[System, string, IntentCloseData[], unknown[][]]>([
  [
    'android',
    'the phone gets a result together with its delay',
    [SUCCESS],
    [[0, toPhone, { Status: 'SUCCESS' }, 3000]],
  ],
  ['android', 'a missing delay counts as 0', [{ intentPayData: {} }], [[0, toPhone, {}, 0]]],
  [
    'android',
    'a result replaces the failure that was scheduled',
    [TIMEOUT, SUCCESS],
    [
      [0, toPhone, abandoned, 300_000],
      [1000, toPhone, { Status: 'SUCCESS' }, 3000],
    ],
  ],
  [
    'ios',
    'a result leads back after its delay',
    [SUCCESS],
    [home(3000), [3000, toAsker, { Status: 'SUCCESS' }]],
  ],
  [
    'ios',
    'a result without a delay leads back at once',
    [{ intentPayData: {} }],
    [home(0), [0, toAsker, {}]],
  ],
  [
    'ios',
    'an abandoned payment leads back after five minutes',
    [TIMEOUT],
    [home(300_000), [300_000, toAsker, abandoned]],
  ],
  [
    'ios',
    'a result replaces the failure that was scheduled',
    [TIMEOUT, SUCCESS],
    [home(4000), [4000, toAsker, { Status: 'SUCCESS' }]],
  ],
  [
    'ios',
    'a payment for the partner’s cards leads to them',
    [IN_APP],
    [home(0), [0, toPartner, partnerCards]],
  ],
  [
    'android',
    'a payment for the partner’s cards leads to them',
    [IN_APP],
    [home(0), [0, toPartner, partnerCards]],
  ],
  [
    'android',
    'a link to the cards is ignored if the one for the other system is missing',
    [{ ...IN_APP, intentPayData: { deeplink: 'a://b' } }],
    [home(0), [0, toPartner, partnerCards]],
  ],
  [
    'ios',
    'a payment can bring its own links to the cards',
    [{ ...IN_APP, intentPayData: ownLinks }],
    [home(0), [0, toPartner, 'c://d']],
  ],
  [
    'android',
    'only the last of two payments leads to the partner’s cards',
    [
      { ...IN_APP, intentClosePageTimeout: 3000 },
      { ...IN_APP, intentPayData: ownLinks },
    ],
    [home(1000), [1000, toPartner, 'a://b']],
  ],
])('on %s, %s', async (system, _, closes, expected) => {
  const { util, log, phone } = createApp(system);
  for (const close of closes) {
    util.closeIntentWithData(close);
    await jest.advanceTimersByTimeAsync(1000);
  }
  await jest.runAllTimersAsync();
  expect(log).toEqual(expected);
  const timeouts = phone.events.filter(({ name }) => name === 'CLIENT_INTENT_TIMEOUT');
  const hasTimedOut = system === 'ios' && closes.at(-1) === TIMEOUT;
  expect(timeouts.map(({ service }) => service)).toHaveLength(hasTimedOut ? 2 : 0);
});

test.each<[string, Partial<ReturnType<typeof createApp>['Auth']>]>([
  ['the next user', { departures: 1 }],
  ['a locked app', { authenticationState: 'ROUTED_TO_MPIN' }],
])('the pages of %s stay open when another app gets its result', async (_, change) => {
  const { util, log, Auth } = createApp('ios');
  for (const close of [SUCCESS, { ...SUCCESS, isInAppIntent: true }]) {
    util.closeIntentWithData(close);
    Object.assign(Auth, change);
    await jest.runAllTimersAsync();
    Object.assign(Auth, { departures: 0, authenticationState: 'AUTHENTICATED' });
  }
  expect(log).toEqual([[3000, toAsker, { Status: 'SUCCESS' }]]);
});

test('each request gets one result, whatever link the app was opened by', async () => {
  const { util, log } = createApp('android');
  const isGiven = async (Status: string) => {
    const is = util.closeIntentWithData({ ...SUCCESS, intentPayData: { Status } });
    await jest.advanceTimersByTimeAsync(4000);
    return is;
  };
  util.hearEntry('upi://pay?pa=a@b');
  expect([await isGiven('A'), await isGiven('again')]).toEqual([true, false]);
  util.hearEntry('upi://pay?pa=a@b');
  expect([await isGiven('B'), await isGiven('again')]).toEqual([true, false]);
  util.hearEntry();
  expect(await isGiven('C')).toBe(true);
  expect(log.map(([, , result]) => result)).toEqual(['A', 'B', 'C'].map((Status) => ({ Status })));
});

test('clearing the timer drops the failure that was scheduled', async () => {
  const { util, log } = createApp('ios');
  util.closeIntentWithData(TIMEOUT);
  util.clearTimer();
  await jest.runAllTimersAsync();
  expect(log).toEqual([]);
});

const payment = { type: '', params: { mode: 'INTENT', paymentAddress: abandoned.intentUpiUri } };
const declined = { actionSuccess: true, actionResponseContext: { type: 'FAILED_TXN_RESPONSE' } };

test.each<[System, unknown[][]]>([
  [
    'android',
    [
      [0, toPhone, abandoned, 300_000],
      [1000, toPhone, {}, 86_400_000],
      [601_000, toPhone, abandoned, 300_000],
    ],
  ],
  ['ios', [home(901_000), [901_000, toAsker, abandoned]]],
])(
  'on %s, the other app hears of no failure while its payment is being sent',
  async (system, expected) => {
    const { util, log, backContext } = createApp(system);
    util.closeIntentWithData(TIMEOUT);
    expect(backContext()).toBe('IntentPay');
    await jest.advanceTimersByTimeAsync(1000);
    const hearAnswer = util.followPayment({}, payment);
    expect([backContext(), util.mayCancel()]).toEqual(['RegularAppFlow', false]);
    await jest.advanceTimersByTimeAsync(600_000);
    hearAnswer(declined as ActionResponse);
    expect([backContext(), util.mayCancel()]).toEqual(['IntentPay', true]);
    await jest.runAllTimersAsync();
    expect(log).toEqual(expected);
  },
);

test('only a payment for another app can be too late', async () => {
  const { util, routes } = createApp('ios');
  util.closeIntentWithData(TIMEOUT);
  await jest.runAllTimersAsync();
  expect(util.isTooLate(payment)).toBe(true);
  routes.push({ params: { screenParams: { isInternalIntent: true } } });
  expect(util.isTooLate(payment)).toBe(false);
});

test('after a pause of the app, the other app still gets its result, and no payment opens again', async () => {
  const { util, log } = createApp('ios');
  util.closeIntentWithData(TIMEOUT);
  util.closeIntentWithData(SUCCESS);
  jest.setSystemTime(Date.now() + 60_000);
  expect(util.returnToPayment(abandoned.intentUpiUri)).toBe(true);
  await jest.runAllTimersAsync();
  expect(log.at(-1)?.slice(1)).toEqual([toAsker, { Status: 'SUCCESS' }]);
  expect(util.returnToPayment(abandoned.intentUpiUri)).toBe(false);
});
