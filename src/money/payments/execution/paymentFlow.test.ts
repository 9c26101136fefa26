import type { Action } from '@/network/wire/action';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import {
  paymentReducer,
  noPayment,
  viewOf,
  handlesBackKey,
  type Payment,
  type PaymentEffect,
  type PaymentEvent,
} from './paymentFlow';
import type { WalletStepEnd } from './walletSteps';

const url = '/txn/paymode/status';
const start: Action = { type: 'KVUPI__SEND_MONEY_INIT_V2', params: { amount: 600 } };
const opened: PageRouteParams = { url, retAction: start, transactionMode: 'UPI' };
const visit = (params: Partial<PageRouteParams> = {}): PaymentEvent => ({
  type: 'PAGE_OPENED',
  visit: { ...opened, ...params },
});
const receipt: Action = { type: 'NAVIGATION', url: '/txn/details_v3?transactionId=KV1' };
const waitingPage: Action = {
  type: 'NAVIGATION',
  url: '/txn/pending',
  params: { requestContext: { pollingContext: {} } },
};
const outcome = { intentPayData: { Status: 'SUCCESS' }, intentClosePageTimeout: 3000 };
const afterWaiting = (params: Partial<PageRouteParams> = {}) =>
  visit({
    retAction: receipt,
    refreshPage: 'HARD_REFRESH',
    transactionMode: undefined,
    ...params,
  });

const answer = (type: string, context: object = {}, actionSuccess = true): PaymentEvent => ({
  type: 'ANSWERED',
  response: { actionSuccess, actionResponseContext: { type, ...context } as never },
});
const request = {
  clLibraryAction: { params: { credDetails: { credType: ['pay'], txnAmount: '600' } } },
  postExecuteAction: { type: 'KVUPI__SEND_MONEY', tracking: { ck: 'Pay' } },
  resendOtpAction: { type: 'SEND_OTP', params: { id: '1' } },
};
const asksForPin = answer('KVUPI__CL_ACTION', request);
const payNumberOf = (vpa?: string) =>
  visit({
    retAction: { ...start, params: { mode: 'CONTACT' } },
    screenParams: { shownPayee: { vpa } },
  });
const toNewOwner = (payer = {}) =>
  answer('KVUPI__CL_ACTION', {
    clLibraryAction: { params: { credDetails: { payeeAddr: '9876500002@kavora', ...payer } } },
  });
const asksForNothing = answer('KVUPI__CL_ACTION', {
  clLibraryAction: { params: { credDetails: null } },
});
const leadsTo = (action: Action) => answer('DEFAULT_ACTION_RESPONSE', { action });
const forApp = (type: 'INTENT' | 'IN_APP_INTENT', action = receipt) =>
  answer(`${type}_ACTION_RESPONSE`, { action, closeIntentData: { Status: 'SUCCESS' } });
const page: PageResponse = { slots: [{ elementId: 'a' }] };
const RESULT_FETCHED: PaymentEvent = { type: 'RESULT_FETCHED', page };
const FAILED: PaymentEvent = { type: 'FAILED' };
const BACK: PaymentEvent = { type: 'BACK_PRESSED' };
const REFRESH: PaymentEvent = { type: 'REFRESH_PRESSED' };
const wallet = (end: WalletStepEnd): PaymentEvent => ({ type: 'WALLET_STEP_ENDED', end });
const READY = wallet('READY');
const NO_ANSWER: PaymentEvent = { type: 'ANSWERED' };
const HELD_BACK: PaymentEvent = { type: 'ANSWERED', isHeldBack: true };
const REFUSED = answer('X', {}, false);
const DECLINED = answer('FAILED_TXN_RESPONSE');
const WALLET_NEEDS_SYNC: PaymentEvent = { type: 'WALLET_NEEDS_STEP', need: 'SYNC_REQUIRED' };
const CREDENTIAL_GIVEN: PaymentEvent = { type: 'CREDENTIAL_GIVEN' };
const NO_CREDENTIAL: PaymentEvent = { type: 'CREDENTIAL_FAILED', reason: 'LEFT' };
const PAGE_CLOSED: PaymentEvent = { type: 'PAGE_CLOSED' };

/** The events that lead into each phase. */
const START = [visit()];
const PIN = [...START, asksForPin, READY];
const SENT = [...PIN, CREDENTIAL_GIVEN];
const RESULT = [...SENT, leadsTo(receipt)];
const INNER_PAGE = [...SENT, leadsTo(waitingPage), RESULT_FETCHED];
const PENDING = [...SENT, FAILED];
const RESULT_MISSING = [...RESULT, FAILED, FAILED];
const NEW_PIN = [
  ...START,
  answer('KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT', request),
  READY,
  CREDENTIAL_GIVEN,
];
const accountChoice: Action = { type: 'NAVIGATION', url: '/txn/client/chooseToPay' };
const another = visit({ retAction: { ...start, params: { amount: 70 } } });
const REWARD = [visit({ transactionMode: 'REWARDS' })];

function follow(events: readonly PaymentEvent[]): { payment: Payment; effects: PaymentEffect[] } {
  return events.reduce<{ payment: Payment; effects: PaymentEffect[] }>(
    ({ payment }, event) => {
      const [nextPayment, ...effects] = paymentReducer(payment, event);
      return { payment: nextPayment, effects };
    },
    { payment: noPayment, effects: [] },
  );
}

/** The types of the effects. Reports are shown by their content, and time checkpoints left out. */
const inShort = (effects: readonly PaymentEffect[]) =>
  effects
    .filter(({ type }) => type !== 'ADD_CHECKPOINT')
    .map((effect) => {
      const { errorType, msg } = (effect.type === 'REPORT' && effect.event.params) || {};
      return typeof errorType === 'string' ? `BACK: ${errorType}` : msg ? 'FAILURE' : effect.type;
    })
    .join(', ');

type Case = [
  title: string,
  events: PaymentEvent | readonly PaymentEvent[],
  phase: Payment['phase'],
  effectsOfLastEvent: string,
];

/** Tests what each case's events lead to after those in `before`. */
function when(situation: string, before: readonly PaymentEvent[], cases: Case[]): void {
  describe(`when ${situation}`, () => {
    test.each(cases)('%s', (_, events, phase, expected) => {
      const { payment, effects } = follow(before.concat(events));
      expect([payment.phase, inShort(effects)]).toEqual([phase, expected]);
    });
  });
}

when(
  'no payment has started',
  [],
  [
    ['opening the page starts one', visit(), 'START', 'START'],
    [
      'a page that was opened without an action closes',
      visit({ retAction: undefined }),
      'ENDED',
      'CLOSE',
    ],
  ],
);

when('a payment starts', START, [
  ['a failed call closes the page', FAILED, 'ENDED', 'FAILURE, BACK: RETACTION_ERRORED, CLOSE'],
  ['a refusal closes the page', REFUSED, 'ENDED', 'BACK: RET_ACTION_FAILURE, CLOSE'],
  ['an empty answer closes the page', NO_ANSWER, 'ENDED', 'BACK: RET_ACTION_FAILURE, CLOSE'],
  ['an answer that the app has handled elsewhere closes the page', HELD_BACK, 'ENDED', 'CLOSE'],
  ['a decline closes the page', DECLINED, 'ENDED', 'CLOSE'],
  ['the wallet is prepared before the PIN is asked for', asksForPin, 'PIN', 'PREPARE_WALLET'],
  ['a request for a PIN may lack its details', asksForNothing, 'PIN', 'PREPARE_WALLET'],
  [
    'the PIN is asked for once the wallet is ready',
    [asksForPin, READY],
    'PIN',
    'REPORT, ASK_FOR_CREDENTIAL',
  ],
  [
    'another payee than the amount page has shown isn’t paid',
    [payNumberOf('meera@kavora'), toNewOwner()],
    'ENDED',
    'ASK_TO_CHECK_PAYEE, RETURN_TO_AMOUNT, CLOSE',
  ],
  [
    'the wallet pays nobody whose address the amount page hasn’t shown',
    [payNumberOf(), toNewOwner({ payerLiteAccNumber: 'LRN1' })],
    'ENDED',
    'ASK_TO_CHECK_PAYEE, RETURN_TO_AMOUNT, CLOSE',
  ],
  [
    'if the amount page has shown no address, the PIN page does',
    [payNumberOf(), toNewOwner()],
    'PIN',
    'PREPARE_WALLET',
  ],
  [
    'capital letters make no other payee',
    [payNumberOf('9876500002@Kavora'), toNewOwner()],
    'PIN',
    'PREPARE_WALLET',
  ],
  ['a second tap is ignored', visit({ retAction: structuredClone(start) }), 'START', ''],
  ['the result of an earlier payment is ignored', afterWaiting(), 'START', ''],
  ['another payment takes its place', another, 'START', 'START'],
]);

when('the user is asked for the PIN', PIN, [
  [
    'the wallet first takes the step that the library needs',
    WALLET_NEEDS_SYNC,
    'PIN',
    'REPAIR_WALLET',
  ],
  ['a failed wallet step ends the payment', wallet('FAILED'), 'ENDED', 'SAY_FAILED, BACK: , CLOSE'],
  [
    'a wallet step that the user cancels ends the payment',
    wallet('CANCELLED'),
    'ENDED',
    'BACK: , CLOSE',
  ],
  ['a wallet that could not be made ends the payment', wallet('NOT_MADE'), 'ENDED', 'CLOSE'],
  ['any other failure ends the payment', FAILED, 'ENDED', 'SAY_FAILED, BACK: , CLOSE'],
  ['leaving the PIN page ends the payment', NO_CREDENTIAL, 'ENDED', 'BACK: LEFT, CLOSE'],
  ['the user can have another OTP sent', { type: 'OTP_REQUESTED' }, 'PIN', 'RESEND_OTP, REPORT'],
  [
    'the payment is sent with the PIN, and its "Pay" button is gone',
    CREDENTIAL_GIVEN,
    'SENT',
    'REMEMBER_PAYEE, CLOSE_ORIGIN, SUBMIT',
  ],
  ['a second tap is ignored', visit(), 'PIN', ''],
  ['another payment takes its place', another, 'START', 'START'],
  [
    'a PIN that comes after the page has closed is ignored',
    [PAGE_CLOSED, CREDENTIAL_GIVEN],
    'ENDED',
    '',
  ],
]);

when('a payment is being sent', SENT, [
  ['a failed call leaves it pending', FAILED, 'PENDING', 'FAILURE, CLOSE_WAY_BACK'],
  ['an empty answer leaves it pending', NO_ANSWER, 'PENDING', 'FAILURE, CLOSE_WAY_BACK'],
  [
    'an unreadable answer leaves it pending',
    { ...NO_ANSWER, response: 'x' as never },
    'PENDING',
    'FAILURE, CLOSE_WAY_BACK',
  ],
  [
    'a refusal leads back to where the payment was started',
    REFUSED,
    'ENDED',
    'BACK: POST_EXEC_ACTION_FAILURE, REOPEN_ORIGIN, CLOSE',
  ],
  ['a decline returns to the amount', DECLINED, 'ENDED', 'RETURN_TO_AMOUNT, CLOSE'],
  [
    'a decline that counts as a failed action does so too',
    answer('FAILED_TXN_RESPONSE', {}, false),
    'ENDED',
    'RETURN_TO_AMOUNT, CLOSE',
  ],
  [
    'an answer that names no page leads home',
    answer('TOAST_MESSAGE'),
    'ENDED',
    'CLOSE_WAY_BACK, GO_HOME',
  ],
  [
    'a damaged address leads home',
    leadsTo({ ...receipt, url: 7 as never }),
    'ENDED',
    'CLOSE_WAY_BACK, GO_HOME',
  ],
  [
    'an answer that the app has handled elsewhere leads home',
    HELD_BACK,
    'ENDED',
    'CLOSE_WAY_BACK, GO_HOME',
  ],
  [
    'the receipt that the answer names is fetched, and no way leads back to "Pay"',
    leadsTo(receipt),
    'RESULT',
    'CLOSE_WAY_BACK, FETCH_RESULT',
  ],
  [
    'a page that waits for the bank shows inside the payment page',
    [leadsTo(waitingPage), RESULT_FETCHED],
    'INNER_PAGE',
    '',
  ],
  ['a second tap is ignored', visit(), 'SENT', ''],
  ['another payment takes its place', another, 'START', 'START'],
  ['the result of an earlier payment is ignored', afterWaiting(), 'SENT', ''],
  ['closing the page ends the payment', PAGE_CLOSED, 'ENDED', ''],
  [
    'an answer that comes after the page has closed is ignored',
    [PAGE_CLOSED, leadsTo(receipt)],
    'ENDED',
    '',
  ],
]);

when('the receipt is being fetched', RESULT, [
  ['it opens as soon as it is there', RESULT_FETCHED, 'ENDED', 'OPEN_RESULT'],
  ['a first failure has it fetched again', FAILED, 'RESULT', 'FAILURE, FETCH_RESULT'],
  ['a second failure leaves that to the user', [FAILED, FAILED], 'RESULT_MISSING', 'FAILURE'],
  ['another payment can start', visit(), 'START', 'START'],
]);

when('the receipt could not be fetched', RESULT_MISSING, [
  ['"Refresh" fetches it again, and sends no payment', REFRESH, 'RESULT', 'FETCH_RESULT'],
]);

when('a page waits for the bank', INNER_PAGE, [
  ['the result is fetched once the bank has finished', afterWaiting(), 'RESULT', 'FETCH_RESULT'],
  ['another payment can start', visit(), 'START', 'START'],
]);

when('a payment is pending', PENDING, [
  ['"Refresh" sends it again', REFRESH, 'SENT', 'SUBMIT'],
  ['a second press on "Refresh" is ignored', [REFRESH, REFRESH], 'SENT', ''],
  [
    'the answer to the repeated call leads to the receipt',
    [REFRESH, leadsTo(receipt)],
    'RESULT',
    'CLOSE_WAY_BACK, FETCH_RESULT',
  ],
  ['a late answer counts', leadsTo(receipt), 'RESULT', 'CLOSE_WAY_BACK, FETCH_RESULT'],
  ['another payment can start', visit(), 'START', 'START'],
  ['the result of an earlier payment is ignored', afterWaiting(), 'PENDING', ''],
]);

when('a new UPI PIN has been sent', NEW_PIN, [
  [
    'a result that can’t be fetched opens all the same',
    [leadsTo(receipt), FAILED],
    'ENDED',
    'FAILURE, BACK: , OPEN_RESULT',
  ],
  ['the user returns to the payment that needed it', leadsTo(accountChoice), 'ENDED', 'OPEN_SHEET'],
]);

when('a reward is being redeemed', REWARD, [
  ['its page is fetched without a PIN', leadsTo(receipt), 'RESULT', 'FETCH_RESULT'],
  ['its page shows inside the payment page', [leadsTo(receipt), RESULT_FETCHED], 'INNER_PAGE', ''],
]);

test.each<[string, readonly PaymentEvent[], effects: string | undefined]>([
  ['closes the page while a payment starts', START, undefined],
  ['closes the page while the PIN page opens', PIN, undefined],
  ['does nothing while a payment is being sent', SENT, ''],
  ['does nothing while the receipt is being fetched', RESULT, ''],
  ['leads home while a page waits for the bank', INNER_PAGE, 'GO_HOME'],
  [
    'leads home while the receipt is fetched after that',
    [...INNER_PAGE, afterWaiting()],
    'GO_HOME',
  ],
  ['leads home from a pending payment', PENDING, 'BACK: HARDWARE_BACK_PRESSED, GO_HOME'],
  [
    'leaves a pending change of the PIN',
    [...NEW_PIN, FAILED],
    'BACK: HARDWARE_BACK_PRESSED, CLOSE',
  ],
  ['leads home when the receipt could not be fetched', RESULT_MISSING, 'GO_HOME'],
  ['closes the page while a reward is fetched', [...REWARD, leadsTo(receipt)], undefined],
])('the back key %s', (_, before, expected) => {
  const isHandled = expected !== undefined;
  expect(handlesBackKey(follow(before).payment)).toBe(isHandled);
  expect(isHandled ? inShort(follow([...before, BACK]).effects) : undefined).toBe(expected);
});

const bill = visit({ retAction: { ...start, params: { mode: 'BILLS' } } });

test.each<[string, readonly PaymentEvent[], ReturnType<typeof viewOf>]>([
  ['a loader while a payment starts', PIN, 'LOADER'],
  ['payee and amount while a payment is being sent', SENT, 'OVERLAY'],
  ['payee and amount while the receipt is being fetched', RESULT, 'OVERLAY'],
  ['a loader while a bill is being paid', [bill, ...SENT.slice(1)], 'LOADER'],
  ['a loader for a mandate', [visit({ transactionMode: 'AUTOPAY' }), ...SENT.slice(1)], 'LOADER'],
  [
    'the page that has waited for the bank until the result is there',
    [...INNER_PAGE, afterWaiting()],
    'INNER_PAGE',
  ],
  ['"Payment pending" while nobody knows the outcome', PENDING, 'PENDING'],
  ['"Payment pending" when the receipt could not be fetched', RESULT_MISSING, 'PENDING'],
])('the payment page shows %s', (_, events, view) => {
  expect(viewOf(follow(events).payment)).toBe(view);
});

describe('the app that asked for a payment gets the result', () => {
  const last = (events: readonly PaymentEvent[]) => follow(events).effects.at(-1);
  const opens = { type: 'OPEN_RESULT', action: receipt, intentCloseData: outcome };
  const final = afterWaiting({ intentCloseData: outcome });

  test.each<[string, readonly PaymentEvent[], object]>([
    ['together with the receipt', [forApp('INTENT'), RESULT_FETCHED], { ...opens, page }],
    [
      'even if the receipt can’t be fetched',
      [forApp('INTENT'), FAILED, FAILED],
      { type: 'END_INTENT', outcome },
    ],
    [
      'if it runs inside this app',
      [forApp('IN_APP_INTENT'), FAILED, RESULT_FETCHED],
      { ...opens, intentCloseData: { ...outcome, isInAppIntent: true } },
    ],
    [
      'after the bank has finished',
      [leadsTo(waitingPage), RESULT_FETCHED, final, RESULT_FETCHED],
      opens,
    ],
    [
      'while the bank still takes its time',
      [forApp('INTENT', waitingPage), RESULT_FETCHED],
      { type: 'END_INTENT', outcome },
    ],
  ])('%s', (_, events, expected) => {
    expect(last([...SENT, ...events])).toMatchObject(expected);
  });

  test('only once, even if the receipt can be fetched later', () => {
    const events = [...SENT, forApp('INTENT'), FAILED, FAILED, REFRESH, RESULT_FETCHED];
    expect(last(events)).toEqual({ type: 'OPEN_RESULT', action: receipt, isRepeated: true, page });
  });
});

test.each([
  ['2', { bankOtpResend: true }, 'ResendBankOTP'],
  ['4', { uidaiOtpResend: true }, 'AadharResendOTP'],
  [undefined, {}, 'AadharResendOTP'],
])('sender %s is asked for another OTP', (sender, flag, resendOtpType) => {
  const [again, report] = follow([...PIN, { type: 'OTP_REQUESTED', sender }]).effects;
  expect(again).toEqual({
    type: 'RESEND_OTP',
    action: { type: 'SEND_OTP', params: { id: '1', ...flag } },
  });
  expect(report).toMatchObject({ event: { params: { resendOtpType } } });
});
