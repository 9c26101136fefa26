import type { ActionResponse } from '@/network/wire/answer';
import {
  HOLD_MS,
  isTooLate,
  askingAppReducer,
  noAskingApp,
  type AskingAppEvent,
} from './askingApp';

const uri = 'upi://pay?pa=shop@kavora&am=600';
const FIVE_MINUTES = 300_000;

function asks(intentUpiUri = uri): AskingAppEvent {
  const intentPayData = { Status: 'FAILURE', intentUpiUri };
  const end = { intentPayData, intentClosePageTimeout: FIVE_MINUTES, isClientIntentTimeout: true };
  return { type: 'WAIT_BEGUN', end };
}
const cancelled: AskingAppEvent = {
  type: 'CANCELLED',
  end: { intentPayData: { Status: 'FAILURE' }, intentClosePageTimeout: 0 },
};
const succeeded: AskingAppEvent = {
  type: 'RESULT_KNOWN',
  end: { intentPayData: { Status: 'SUCCESS' }, intentClosePageTimeout: 3000 },
};

const [payment, another] = [{ id: 1 }, { id: 2 }];
const started = { type: '', params: { mode: 'INTENT', paymentAddress: uri } };
const sent = (which = payment): AskingAppEvent => ({
  type: 'SENT',
  operation: which,
  started,
  isForOthers: false,
});
const sentElsewhere = (params = {}, isForOthers = false): AskingAppEvent => ({
  type: 'SENT',
  operation: payment,
  started: { type: '', params },
  isForOthers,
});
const asksForMandate: AskingAppEvent = { type: 'ASKED', link: 'upi://mandate?pa=b@c' };
const approves: AskingAppEvent = {
  type: 'SENT',
  operation: payment,
  started: { type: 'KVUPI__AUTOPAY_APPROVE_INIT' },
  isForOthers: false,
};
const answered = (response?: ActionResponse, which = payment): AskingAppEvent => ({
  type: 'ANSWERED',
  operation: which,
  response,
});
const leadsTo = (type: 'FAILED_TXN_RESPONSE' | 'DEFAULT_ACTION_RESPONSE') => ({
  actionSuccess: true,
  actionResponseContext: { type },
});
const declined = answered(leadsTo('FAILED_TXN_RESPONSE'));
const waitsForBank = answered(leadsTo('DEFAULT_ACTION_RESPONSE'));
const declinedLater = (link = uri): AskingAppEvent => ({
  type: 'DECLINED_LATER',
  link,
});
const unknown = answered();

const failsLater = 'FAILURE in 300000 ms';
const failsNow = 'FAILURE in 0 ms';

// There is one second between the events.
test.each<[string, AskingAppEvent[], string[]]>([
  [
    'the asking app hears of a failure after five minutes if the user walks away',
    [asks()],
    [failsLater],
  ],
  [
    'the asking app hears of a cancellation at once, and of nothing else',
    [asks(), cancelled, sent()],
    [failsLater, failsNow],
  ],
  [
    'if the user pays, the asking app hears the result and nothing else',
    [asks(), sent(), waitsForBank, succeeded, cancelled],
    [failsLater, 'HOLD', 'SUCCESS in 3000 ms'],
  ],
  [
    'the asking app still gets the result if it asks again before that',
    [asks(), sent(), waitsForBank, succeeded, asks()],
    [failsLater, 'HOLD', 'SUCCESS in 3000 ms'],
  ],
  [
    'the five minutes start again after a decline',
    [asks(), sent(), declined],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'the five minutes start again after the server has refused a payment',
    [asks(), sent(), answered({ actionSuccess: false })],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'the five minutes start again if the bank declines after a while',
    [asks(), sent(), waitsForBank, declinedLater()],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'the decline of another payment changes nothing while the app’s own waits for the bank',
    [asks(), sent(), waitsForBank, declinedLater('ravi@kavora')],
    [failsLater, 'HOLD'],
  ],
  [
    'cancelling a payment of unknown outcome reports no failure',
    [asks(), sent(), unknown, cancelled],
    [failsLater, 'HOLD', 'NOTHING in 0 ms'],
  ],
  [
    'the five minutes start again if a repeated call brings the decline',
    [asks(), sent(), unknown, sent(), declined],
    [failsLater, 'HOLD', 'HOLD', failsLater],
  ],
  [
    'a decline reports no failure if an earlier payment may have taken money',
    [asks(), sent(another), answered(undefined, another), sent(), declined],
    [failsLater, 'HOLD', 'HOLD', 'HOLD'],
  ],
  [
    'an app that asks again for an order that was perhaps paid hears of no failure',
    [asks(), sent(), unknown, asks()],
    [failsLater, 'HOLD', 'HOLD'],
  ],
  [
    'an order that was perhaps paid isn’t reported as failed, even after another app has asked',
    [asks(), sent(), unknown, asks('upi://pay?pa=b@c'), asks()],
    [failsLater, 'HOLD', failsLater, 'HOLD'],
  ],
  [
    'another app gets five minutes of its own while the first payment is being sent',
    [asks(), sent(), asks('upi://pay?pa=b@c'), unknown],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'the five minutes start again after a balance check or a payment to somebody else',
    [asks(), sentElsewhere(), unknown],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'an order that the user has perhaps paid in another way isn’t reported as failed',
    [asks(), sentElsewhere({ paymentAddress: uri, mode: 'MOBILE_NUMBER' }), unknown],
    [failsLater, 'HOLD'],
  ],
  [
    'the five minutes start again after a payment for a web page inside this app',
    [asks(), sentElsewhere({ mode: 'INTENT' }, true), waitsForBank],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'a result that counts down isn’t given to another app that asks meanwhile',
    [asks(), succeeded, { type: 'ASKED', link: 'upi://pay?pa=b@c' }],
    [failsLater, 'SUCCESS in 3000 ms', 'HOLD'],
  ],
  [
    'an order that was paid isn’t reported as failed if another app has asked before the first one has got the result',
    [asks(), sent(), succeeded, asksForMandate, asks()],
    [failsLater, 'HOLD', 'SUCCESS in 3000 ms', 'HOLD', 'HOLD'],
  ],
  [
    'an app that asks for a mandate hears of a cancellation after it was declined',
    [asksForMandate, approves, declined, cancelled],
    [failsNow],
  ],
  [
    'cancelling a mandate that is being approved changes nothing',
    [asksForMandate, approves, cancelled, succeeded],
    ['SUCCESS in 3000 ms'],
  ],
  [
    'cancelling a mandate that was perhaps approved reports no failure',
    [asksForMandate, approves, unknown, cancelled],
    ['NOTHING in 0 ms'],
  ],
  [
    'an app that asks for a mandate hears nothing false if the user approves it after all',
    [asksForMandate, cancelled, approves, asksForMandate, cancelled, succeeded],
    [failsNow, 'SUCCESS in 3000 ms'],
  ],
  [
    'an order that was perhaps paid isn’t reported as failed, even if its call is sent again after another app has asked',
    [asks(), sent(), unknown, asksForMandate, sentElsewhere({}, true), unknown, asks()],
    [failsLater, 'HOLD', 'HOLD', 'HOLD'],
  ],
  ['no app hears of a payment that none has asked for', [sent(), declined, declinedLater()], []],
])('%s', (_, events, expected) => {
  let app = noAskingApp;
  const heard: string[] = [];
  events.forEach((event, second) => {
    const [nextApp, scheduled] = askingAppReducer(app, event, 1000 * (second + 1));
    app = nextApp;
    if (scheduled) {
      const { end, delay } = scheduled;
      heard.push(end ? `${end.intentPayData.Status ?? 'NOTHING'} in ${delay} ms` : 'HOLD');
    }
  });
  expect(heard).toEqual(expected);
});

test('an app that has got its result doesn’t affect later payments', () => {
  const [asking] = askingAppReducer(noAskingApp, asks(), 0);
  expect(askingAppReducer(asking, sent(), FIVE_MINUTES)[1]).toBeUndefined();
  const [paying] = askingAppReducer(asking, sent(), 1000);
  expect(askingAppReducer(paying, declined, 1000 + HOLD_MS)[1]).toBeUndefined();
});

test('an order that was perhaps paid isn’t reported as failed, even if its app asks again days later', () => {
  const [asking] = askingAppReducer(noAskingApp, asks(), 0);
  const [paying] = askingAppReducer(asking, sent(), 1000);
  const [waiting] = askingAppReducer(paying, unknown, 2000);
  expect(askingAppReducer(waiting, asks(), 3 * HOLD_MS)[1]).toEqual({ delay: HOLD_MS });
});

test('a payment can’t be sent any more once its app has been told that it failed', () => {
  const [asking] = askingAppReducer(noAskingApp, asks(), 0);
  expect(isTooLate(asking, started, FIVE_MINUTES - 1)).toBe(false);
  expect(isTooLate(asking, started, FIVE_MINUTES)).toBe(true);
  const [askingAgain] = askingAppReducer(asking, asks(), FIVE_MINUTES);
  expect(isTooLate(askingAgain, started, FIVE_MINUTES)).toBe(false);
});
