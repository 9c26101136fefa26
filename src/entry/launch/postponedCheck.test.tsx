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

// Here "Cancel Payment?" leads home; on Android it leaves the app.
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

async function startByPayment(start: Start = {}) {
  const { who = 'ACTIVE', hasBiometrics = false, uri = payment, prepare } = start;
  await phone.reset();
  prepare?.();
  phone.modules.DeviceModule.change({ hasBiometrics });
  phone.modules.AppLinks.change({ opening: uri });
  await savePINToKeychain('1234', KEYCHAIN_SERVICES.MPINPermanentStore);
  close = await launchApp(who);
}

async function happens(begin: () => unknown) {
  await act(async () => void begin());
  await settle();
}

const enterBy = (url: string) => happens(() => phone.raise('AppLinks', APP_LINK_EVENT, { url }));
const openReceipt = () => happens(() => resetAndPersistHomepage(Routes.Home, { url: receipt }));
const open = (name: Routes, url: string) => happens(() => push(name, { url }));
const decline = () => {
  const dataMap = { mode: 'INTENT', paymentAddress: payment } as const;
  return happens(() => push(Routes.AmountInputV2, pageAfterDecline({ dataMap })));
};
const goHome = () => happens(() => navigateToHomepage());

async function unlock() {
  await userEvent.type(await waitFor(() => screen.getByLabelText('App PIN digits')), '1234');
  await userEvent.press(screen.getByText('Continue'));
  await settle();
}

async function cancelPayment() {
  await happens(() => handleHardwareBackPress('IntentPay'));
  expect(openPages()).toEqual([amount, '/errorScreen/cancelPay']);
  await userEvent.press(await waitFor(() => screen.getByText('Yes')));
  await settle();
}

test.each<[string, (() => Promise<void>)[], string[]]>([
  ['the payment is cancelled', [cancelPayment], [home]],
  ['the receipt is closed', [openReceipt, () => happens(goBack)], [home]],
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
    [amount, '/client/BuisnessDecline', '/upi/onboard/set_pin'],
  ],
  ['another link comes in', [() => enterBy('kavora://app/demo/one')], [home, '/demo/one']],
  [
    'the app was away for long',
    [() => happens(() => phone.raise('ActivityStateModule', BIOMETRIC_REINIT_EVENT)), goHome],
    [home],
  ],
  ['another payment is cancelled', [() => enterBy(`${payment}0`), cancelPayment], [home]],
])('the app asks for its PIN when %s', async (_, steps, pages) => {
  await startByPayment();
  for (const step of steps) {
    expect(openPages()).not.toContain('/enterMPIN');
    await step();
  }
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual(pages);
  if (pages.at(-1) === home) {
    screen.getByText('Rewards');
  }
});

test('a payment doesn’t open again once its app has given up', async () => {
  await startByPayment();
  await open(Routes.P2PTxnBottomSheet, '/client/p2pTxnList');
  expect(openPages()).toEqual(['/enterMPIN']);
  await happens(() =>
    IntentPayUtil.getInstance().closeIntentWithData({
      intentPayData: IntentTransactionUserAbortData,
    }),
  );
  await unlock();
  expect(openPages()).toEqual([home]);
});

/** The phone says that it has no biometrics once `answer` is called. */
let answer: () => void;

function holdAnswers(): void {
  const late = new Promise<boolean>((resolve) => {
    answer = () => resolve(false);
  });
  // A start asks twice: as soon as it begins, and when it checks the user.
  for (let asked = 0; asked < 2; asked += 1) {
    phone.answer('DeviceModule', 'isRequiredBiometricAvailable', late);
  }
}

test.each<[string, Start, () => Promise<void>]>([
  ['after a payment', {}, () => happens(() => (holdAnswers(), navigateToHomepage()))],
  ['at a start', { uri: '', prepare: holdAnswers }, async () => undefined],
  [
    'at a start without active UPI',
    { who: 'NEW', uri: '', prepare: holdAnswers },
    async () => undefined,
  ],
  // The server answers first where the entry leads.
  ['at a start by a link', { uri: 'kavora://app/a', prepare: holdAnswers }, async () => undefined],
])('%s home shows nothing until it is known how to unlock the app', async (_, start, comeHome) => {
  await startByPayment(start);
  await comeHome();
  expect(openPages().map((page) => page.split('/')[0])).toEqual(['bottomTab']);
  expect(screen.queryByText('Rewards')).toBeNull();
  answer();
  await waitFor(() => expect(openPages()).toEqual(['/enterMPIN']));
});

test('a payment for the partner’s cards leads to them once the app is unlocked', async () => {
  await startByPayment({ uri: `${payment}&usw-pc=KVRA` });
  expect(openPages()).toEqual(['bottomTab', '/txn/amt']);
  const opened = () => phone.calls('UpswingSdkModule', 'initializeSdkViaDeepLink').length;
  await happens(() => Upswing.initializeSdkViaDeeplink({ type: '', params: { deeplinkIos: 'a' } }));
  expect(openPages()).toEqual(['/enterMPIN']);
  expect(opened()).toBe(0);
  await unlock();
  expect(opened()).toBe(1);
});

test('a phone with biometrics guards the app itself, which then shows home at once', async () => {
  await startByPayment({ hasBiometrics: true });
  await cancelPayment();
  expect(openPages()).toEqual([home]);
  screen.getByText('Rewards');
});
