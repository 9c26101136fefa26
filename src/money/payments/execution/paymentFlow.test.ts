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
const asksForNothing = answer('KVUPI__CL_ACTION', {
  clLibraryAction: { params: { credDetails: null } },
});
const leadsTo = (action: Action) => answer('DEFAULT_ACTION_RESPONSE', { action });
const forApp = (type: 'INTENT' | 'IN_APP_INTENT', action = receipt) =>
  answer(`${type}_ACTION_RESPONSE`, { action, closeIntentData: { Status: 'SUCCESS' } });
const page: PageResponse = { slots: [{ elementId: 'a' }] };
const pageCame: PaymentEvent = { type: 'RESULT_FETCHED', page };
const FAILED: PaymentEvent = { type: 'FAILED' };
const BACK: PaymentEvent = { type: 'BACK_PRESSED' };
const REFRESH: PaymentEvent = { type: 'REFRESH_PRESSED' };
const wallet = (end: WalletStepEnd): PaymentEvent => ({ type: 'WALLET_STEP_ENDED', end });
const READY = wallet('READY');
const nothing: PaymentEvent = { type: 'ANSWERED' };
const heldBack: PaymentEvent = { type: 'ANSWERED', isHeldBack: true };

/** The ways into each phase. */
const START = [visit()];
const PIN = [...START, asksForPin, READY];
const SENT = [...PIN, { type: 'CREDENTIAL_GIVEN' } as const];
const RESULT = [...SENT, leadsTo(receipt)];
const INNER_PAGE = [...SENT, leadsTo(waitingPage), pageCame];
const PENDING = [...SENT, FAILED];
const RESULT_MISSING = [...RESULT, FAILED, FAILED];
const NEW_PIN = [
  ...START,
  answer('KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT', request),
  READY,
  { type: 'CREDENTIAL_GIVEN' } as const,
];
const choice: Action = { type: 'NAVIGATION', url: '/txn/client/chooseToPay' };
const ownPage = 'FAILURE, BACK: , OPEN_RESULT';
const REWARD = [visit({ transactionMode: 'REWARDS' })];

function follow(events: readonly PaymentEvent[]): { payment: Payment; effects: PaymentEffect[] } {
  return events.reduce<{ payment: Payment; effects: PaymentEffect[] }>(
    ({ payment }, event) => {
      const [following, ...effects] = paymentReducer(payment, event);
      return { payment: following, effects };
    },
    { payment: noPayment, effects: [] },
  );
}

/** Effects in short: reports by what they say. */
const inShort = (effects: readonly PaymentEffect[]) =>
  effects
    .filter(({ type }) => type !== 'ADD_CHECKPOINT')
    .map((effect) => {
      const { errorType, msg } = (effect.type === 'REPORT' && effect.event.params) || {};
      return typeof errorType === 'string' ? `BACK: ${errorType}` : msg ? 'FAILURE' : effect.type;
    })
    .join(', ');

test.each<[string, readonly PaymentEvent[], PaymentEvent, Payment['phase'], string]>([
  ['a payment starts', [], visit(), 'START', 'START'],
  ['its start fails', START, FAILED, 'ENDED', 'FAILURE, BACK: RETACTION_ERRORED, CLOSE'],
  ['it is refused', START, answer('X', {}, false), 'ENDED', 'BACK: RET_ACTION_FAILURE, CLOSE'],
  ['nothing is answered', START, nothing, 'ENDED', 'BACK: RET_ACTION_FAILURE, CLOSE'],
  ['its start has led on by itself', START, heldBack, 'ENDED', 'CLOSE'],
  ['its start is declined', START, answer('FAILED_TXN_RESPONSE'), 'ENDED', 'CLOSE'],
  ['a credential is wanted', START, asksForPin, 'PIN', 'PREPARE_WALLET'],
  ['… without details', START, asksForNothing, 'PIN', 'PREPARE_WALLET'],
  ['the wallet is in step', [...START, asksForPin], READY, 'PIN', 'REPORT, ASK_FOR_CREDENTIAL'],
  ['it is not', PIN, { type: 'WALLET_NEEDS_STEP', need: 'SYNC_REQUIRED' }, 'PIN', 'REPAIR_WALLET'],
  ['it can’t be', PIN, wallet('FAILED'), 'ENDED', 'SAY_FAILED, BACK: , CLOSE'],
  ['it wants a PIN in vain', PIN, wallet('CANCELLED'), 'ENDED', 'BACK: , CLOSE'],
  ['there is none', PIN, wallet('NOT_MADE'), 'ENDED', 'CLOSE'],
  ['a step breaks', PIN, FAILED, 'ENDED', 'SAY_FAILED, BACK: , CLOSE'],
  ['there is no PIN', PIN, { type: 'CREDENTIAL_FAILED', reason: 'X' }, 'ENDED', 'BACK: X, CLOSE'],
  ['an OTP is wanted again', PIN, { type: 'OTP_REQUESTED' }, 'PIN', 'RESEND_OTP, REPORT'],
  ['the PIN is given', PIN, { type: 'CREDENTIAL_GIVEN' }, 'SENT', 'REMEMBER_PAYEE, SUBMIT'],
  ['paying fails', SENT, FAILED, 'PENDING', 'FAILURE'],
  ['nothing is said of the money', SENT, nothing, 'PENDING', 'FAILURE'],
  ['… that can be read', SENT, { ...nothing, response: 'x' as never }, 'PENDING', 'FAILURE'],
  ['it is refused', SENT, answer('X', {}, false), 'ENDED', 'BACK: POST_EXEC_ACTION_FAILURE, CLOSE'],
  ['it is declined', SENT, answer('FAILED_TXN_RESPONSE'), 'ENDED', 'RETURN_TO_AMOUNT, CLOSE'],
  ['it leads to no page', SENT, answer('TOAST_MESSAGE'), 'ENDED', 'GO_HOME'],
  ['… or to a damaged one', SENT, leadsTo({ ...receipt, url: 7 as never }), 'ENDED', 'GO_HOME'],
  ['it has led on by itself', SENT, heldBack, 'ENDED', 'GO_HOME'],
  ['… and opened a page', SENT, { ...heldBack, isCovered: true }, 'ENDED', 'CLOSE'],
  ['it names a receipt', SENT, leadsTo(receipt), 'RESULT', 'FETCH_RESULT'],
  ['the receipt comes', RESULT, pageCame, 'ENDED', 'OPEN_RESULT'],
  ['the receipt fails', RESULT, FAILED, 'RESULT', 'FAILURE, FETCH_RESULT'],
  ['… a second time', [...RESULT, FAILED], FAILED, 'RESULT_MISSING', 'FAILURE'],
  ['… and the user asks for it', RESULT_MISSING, REFRESH, 'RESULT', 'FETCH_RESULT'],
  ['the result of a new PIN fails', [...NEW_PIN, leadsTo(receipt)], FAILED, 'ENDED', ownPage],
  ['a new PIN was set for a payment', NEW_PIN, leadsTo(choice), 'ENDED', 'OPEN_SHEET'],
  ['the bank takes its time', [...SENT, leadsTo(waitingPage)], pageCame, 'INNER_PAGE', ''],
  ['it has finished', INNER_PAGE, afterWaiting(), 'RESULT', 'FETCH_RESULT'],
  ['the user asks again', PENDING, REFRESH, 'SENT', 'SUBMIT'],
  ['… twice', [...PENDING, REFRESH], REFRESH, 'SENT', ''],
  ['… and has an answer', [...PENDING, REFRESH], leadsTo(receipt), 'RESULT', 'FETCH_RESULT'],
  ['a reward is redeemed', REWARD, leadsTo(receipt), 'RESULT', 'FETCH_RESULT'],
  ['it comes at once', [...REWARD, leadsTo(receipt)], pageCame, 'INNER_PAGE', ''],
  ['a second tap while it starts', START, visit(), 'START', ''],
  ['… while the PIN is typed', PIN, visit(), 'PIN', ''],
  ['… while it is sent', SENT, visit(), 'SENT', ''],
  ['the next payment over its result', RESULT, visit(), 'START', 'START'],
  ['… while its bank is waited for', INNER_PAGE, visit(), 'START', 'START'],
  ['… while it is pending', PENDING, visit(), 'START', 'START'],
  ['another result while it is pending', PENDING, afterWaiting(), 'PENDING', ''],
  ['… while it is sent', SENT, afterWaiting(), 'SENT', ''],
  ['a visit for nothing', [], visit({ retAction: undefined }), 'ENDED', 'CLOSE'],
  ['the user leaves while it is sent', SENT, { type: 'PAGE_CLOSED' }, 'ENDED', ''],
  [
    '… and the answer comes late',
    [...SENT, { type: 'PAGE_CLOSED' }],
    leadsTo(receipt),
    'ENDED',
    '',
  ],
  [
    'a PIN that comes late',
    [...PIN, { type: 'PAGE_CLOSED' }],
    { type: 'CREDENTIAL_GIVEN' },
    'ENDED',
    '',
  ],
])('%s', (_, before, event, phase, expected) => {
  const { payment, effects } = follow([...before, event]);
  expect([payment.phase, inShort(effects)]).toEqual([phase, expected]);
});

test.each<[string, readonly PaymentEvent[], 'the page’s' | 'the payment’s', string]>([
  ['while it starts', START, 'the page’s', ''],
  ['while the PIN page opens', PIN, 'the page’s', ''],
  ['while it is sent', SENT, 'the payment’s', ''],
  ['while its receipt comes', RESULT, 'the payment’s', ''],
  ['while its bank is waited for', INNER_PAGE, 'the payment’s', 'GO_HOME'],
  ['after that', [...INNER_PAGE, afterWaiting()], 'the payment’s', 'GO_HOME'],
  ['while it is pending', PENDING, 'the payment’s', 'BACK: HARDWARE_BACK_PRESSED, CLOSE'],
  ['while its receipt can’t be fetched', RESULT_MISSING, 'the payment’s', 'GO_HOME'],
  ['while a reward comes', [...REWARD, leadsTo(receipt)], 'the page’s', ''],
])('the back key %s', (_, before, whose, expected) => {
  const isTaken = whose === 'the payment’s';
  expect(handlesBackKey(follow(before).payment, true)).toBe(isTaken);
  expect(isTaken ? inShort(follow([...before, BACK]).effects) : '').toBe(expected);
});

const bill = visit({ retAction: { ...start, params: { mode: 'BILLS' } } });

test.each<[string, readonly PaymentEvent[], string]>([
  ['a payment that starts', PIN, 'LOADER'],
  ['one that is sent', SENT, 'OVERLAY'],
  ['one whose receipt comes', RESULT, 'OVERLAY'],
  ['a bill', [bill, ...SENT.slice(1)], 'LOADER'],
  ['a mandate', [visit({ transactionMode: 'AUTOPAY' }), ...SENT.slice(1)], 'LOADER'],
  ['a bank that takes its time', [...INNER_PAGE, afterWaiting()], 'INNER_PAGE'],
  ['a payment of which nobody knows', PENDING, 'PENDING'],
  ['one whose receipt can’t be fetched', RESULT_MISSING, 'PENDING'],
])('%s is shown', (_, events, picture) => {
  expect(viewOf(follow(events).payment)).toBe(picture);
});

describe('the app that has asked for a payment hears of it', () => {
  const last = (events: readonly PaymentEvent[]) => follow(events).effects.at(-1);
  const opens = { type: 'OPEN_RESULT', action: receipt, intentCloseData: outcome };
  const final = afterWaiting({ intentCloseData: outcome });

  test.each<[string, readonly PaymentEvent[], object]>([
    ['by the receipt', [forApp('INTENT'), pageCame], { ...opens, page }],
    ['without one', [forApp('INTENT'), FAILED, FAILED], { type: 'END_INTENT', outcome }],
    [
      'inside this app',
      [forApp('IN_APP_INTENT'), FAILED, pageCame],
      { ...opens, intentCloseData: { ...outcome, isInAppIntent: true } },
    ],
    ['once the bank has finished', [leadsTo(waitingPage), pageCame, final, pageCame], opens],
    ['while it waits', [forApp('INTENT', waitingPage), pageCame], { type: 'END_INTENT', outcome }],
  ])('%s', (_, events, expected) => {
    expect(last([...SENT, ...events])).toMatchObject(expected);
  });

  test('only once, also when the receipt comes after all', () => {
    const events = [...SENT, forApp('INTENT'), FAILED, FAILED, REFRESH, pageCame];
    expect(last(events)).toEqual({ type: 'OPEN_RESULT', action: receipt, isRepeated: true, page });
  });
});

test.each([
  ['2', { bankOtpResend: true }, 'ResendBankOTP'],
  ['4', { uidaiOtpResend: true }, 'AadharResendOTP'],
  [undefined, {}, 'AadharResendOTP'],
])('the sender %s sends another OTP', (sender, flag, resendOtpType) => {
  const [again, report] = follow([...PIN, { type: 'OTP_REQUESTED', sender }]).effects;
  expect(again).toEqual({
    type: 'RESEND_OTP',
    action: { type: 'SEND_OTP', params: { id: '1', ...flag } },
  });
  expect(report).toMatchObject({ event: { params: { resendOtpType } } });
});
