/*
 * Starts the app by a payment from another app and checks that the app PIN is asked for only when
 * the user leaves the pages of that payment. The steps of a test act on the running app through
 * links, navigation and the back key, and each one settles before the open pages are compared.
 * Further tests hold back the phone's answer about biometrics, to see that the home tab stays
 * empty until the app knows how to check the user.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { IntentPayUtil } from '@/money/payments/IntentPayUtil';
import { APP_LINK_EVENT } from '@/native/contracts/appEntries';
import { BIOMETRIC_REINIT_EVENT } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import { handleHardwareBackPress } from '@/navigation/backKey';
import {
  goBack,
  navigateToHomepage,
  push,
  resetAndPersistHomepage,
} from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { pageAfterDecline } from '@/network/routing/endOfPayment';
import { IntentTransactionUserAbortData } from '@/network/wire/payment';
import { Upswing } from '@/outside/partnerCards/Upswing';
import { KEYCHAIN_SERVICES } from '@/platform/storage/secureStore';
import { savePINToKeychain } from '@/session/appPin';
import { launchApp, openPages, settle } from '@/testing/launchApp';

// On iOS, "Cancel Payment?" leads to the home tab. On Android, it would leave the app.
jest.mock('@/native/systemName', () => ({ systemName: 'ios' }));

const payment = 'upi://pay?pa=meera@kavora&am=1';
const amount = '/txn/amt/v3';
const receipt = '/txn/details_v3?transactionId=1';
const home = 'bottomTab/UPI';

let close: () => Promise<void>;
afterEach(() => close());

interface Start {
  who?: 'ACTIVE' | 'NEW';
  hasBiometrics?: boolean;
  uri?: string;
  prepare?: () => void;
}

/**
 * The order matters: prepare runs after the reset and before the launch, so what it sets up on the
 * phone is in place when the app asks its first question.
 */
async function startByPayment(start: Start = {}) {
  const { who = 'ACTIVE', hasBiometrics = false, uri = payment, prepare } = start;
  await phone.reset();
  prepare?.();
  phone.modules.DeviceModule.change({ hasBiometrics });
  phone.modules.AppLinks.change({ opening: uri });
  await savePINToKeychain('1234', KEYCHAIN_SERVICES.MPINPermanentStore);
  close = await launchApp(who);
}

async function actAndSettle(begin: () => unknown) {
  await act(async () => void begin());
  await settle();
}

/**
 * The table below adds a 0 to the address of the payment, which turns am=1 into am=10 and so makes
 * it another payment.
 */
const enterBy = (url: string) =>
  actAndSettle(() => phone.raise('AppLinks', APP_LINK_EVENT, { url }));
/**
 * A receipt still belongs to the payment, so opening it doesn't bring up the PIN page. Closing it
 * does.
 */
const openReceipt = () =>
  actAndSettle(() => resetAndPersistHomepage(Routes.Home, { url: receipt }));
const open = (name: Routes, url: string) => actAndSettle(() => push(name, { url }));
const decline = () => {
  const dataMap = { mode: 'INTENT', paymentAddress: payment } as const;
  return actAndSettle(() => push(Routes.AmountInputV2, pageAfterDecline({ dataMap })));
};
const goHome = () => actAndSettle(() => navigateToHomepage());

async function unlock() {
  await userEvent.type(await waitFor(() => screen.getByLabelText('App PIN digits')), '1234');
  await userEvent.press(screen.getByText('Continue'));
  await settle();
}

/**
 * The question opens above the amount page, and neither of them needs the PIN. Only the answer Yes
 * leads to the home tab, and with it to the check.
 */
async function cancelPayment() {
  await actAndSettle(() => handleHardwareBackPress('IntentPay'));
  expect(openPages()).toEqual([amount, '/errorScreen/cancelPay']);
  await userEvent.press(await waitFor(() => screen.getByText('Yes')));
  await settle();
}

test.each<[string, (() => Promise<void>)[], string[]]>([
  ['the payment is cancelled', [cancelPayment], [home]],
  ['the receipt is closed', [openReceipt, () => actAndSettle(goBack)], [home]],
  [
    'a link on the receipt is followed',
    [openReceipt, () => open(Routes.Home, '/help')],
    [home, receipt, '/help'],
  ],
  [
    'the earlier payments to the payee are opened',
    [() => open(Routes.P2PTxnBottomSheet, '/client/p2pTxnList')],
    [amount, '/client/p2pTxnList'],
  ],
  [
    'the declined payment needs another UPI PIN',
    [decline, () => open(Routes.Home, '/upi/onboard/set_pin')],
    [home, amount, '/client/BuisnessDecline', '/upi/onboard/set_pin'],
  ],
  ['another link comes in', [() => enterBy('kavora://app/demo/one')], [home, '/demo/one']],
  [
    'the user goes home after the app was away for long',
    [() => actAndSettle(() => phone.raise('ActivityStateModule', BIOMETRIC_REINIT_EVENT)), goHome],
    [home],
  ],
  ['another payment is cancelled', [() => enterBy(`${payment}0`), cancelPayment], [home]],
])('the app asks for its PIN when %s', async (_, steps, pages) => {
  await startByPayment();
  for (const step of steps) {
    // This runs before each step, so the PIN page may not come up until the last step has been
    // taken. For the receipt, that is going back, not opening it.
    expect(openPages()).not.toContain('/enterMPIN');
    await step();
  }
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual(pages);
  // An open home tab may still hide its content, so the text has to be found as well. getByText
  // throws if it is missing.
  if (pages.at(-1) === home) {
    screen.getByText('Rewards');
  }
});

test('a payment doesn’t open again if the other app has heard that it was cancelled', async () => {
  await startByPayment();
  await open(Routes.P2PTxnBottomSheet, '/client/p2pTxnList');
  expect(openPages()).toEqual(['/enterMPIN']);
  // Without this step, the amount page and the list would both open again, as in the table above.
  // Once the other app has its result the payment is over, and only the home tab is left.
  await actAndSettle(() =>
    IntentPayUtil.getInstance().closeIntentWithData({
      intentPayData: IntentTransactionUserAbortData,
    }),
  );
  await unlock();
  expect(openPages()).toEqual([home]);
});

/** Makes the phone answer that it has no biometrics. It doesn't answer before this is called. */
let answer: () => void;

/**
 * Both questions get the same promise, so a single call of answer settles them together. The value
 * false means that the app has to fall back on its PIN.
 */
function holdAnswers(): void {
  const late = new Promise<boolean>((resolve) => {
    answer = () => resolve(false);
  });
  // A start asks the phone twice: as soon as it begins, and when it checks the user.
  for (let asked = 0; asked < 2; asked += 1) {
    phone.answer('DeviceModule', 'isRequiredBiometricAvailable', late);
  }
}

// At a start, the answers must be held before the launch. After a payment they are held just
// before going home, because the launch itself needs answers to its own questions.
test.each<[string, Start, () => Promise<void>]>([
  ['after a payment', {}, () => actAndSettle(() => (holdAnswers(), navigateToHomepage()))],
  ['at a start', { uri: '', prepare: holdAnswers }, async () => undefined],
  [
    'at a start without active UPI',
    { who: 'NEW', uri: '', prepare: holdAnswers },
    async () => undefined,
  ],
  // In this case, the server says which page opens before the phone answers.
  ['at a start by a link', { uri: 'kavora://app/a', prepare: holdAnswers }, async () => undefined],
])(
  '%s, the home tab is hidden until the phone says if it has biometrics',
  async (_, start, comeHome) => {
    await startByPayment(start);
    await comeHome();
    // The home tab is listed with or without the name of its inner tab, so only the part before
    // the slash is compared.
    expect(openPages().map((page) => page.split('/')[0])).toEqual(['bottomTab']);
    expect(screen.queryByText('Rewards')).toBeNull();
    answer();
    await waitFor(() => expect(openPages()).toEqual(['/enterMPIN']));
  },
);

test('after a payment for the partner’s cards, these open once the app is unlocked', async () => {
  await startByPayment({ uri: `${payment}&usw-pc=KVRA` });
  expect(openPages()).toEqual(['bottomTab', '/txn/amt']);
  // This is a function because the calls have to be counted anew each time: 0 while the app is
  // locked, and 1 after the PIN.
  const opened = () => phone.calls('UpswingSdkModule', 'initializeSdkViaDeepLink').length;
  await actAndSettle(() =>
    Upswing.initializeSdkViaDeeplink({ type: '', params: { deeplinkIos: 'a' } }),
  );
  expect(openPages()).toEqual(['/enterMPIN']);
  expect(opened()).toBe(0);
  await unlock();
  expect(opened()).toBe(1);
});

test('on a phone with biometrics, the home tab shows at once after a payment', async () => {
  await startByPayment({ hasBiometrics: true });
  await cancelPayment();
  expect(openPages()).toEqual([home]);
  screen.getByText('Rewards');
});
