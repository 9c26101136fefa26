import type { ActionResponse } from '@/network/wire/answer';
import type { IntentCloseData } from '@/network/wire/payment';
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
  return { type: 'END_GIVEN', end, isResult: false };
}
const says = (Status: string, isResult: boolean, intentClosePageTimeout = 0): AskingAppEvent => ({
  type: 'END_GIVEN',
  end: { intentPayData: { Status }, intentClosePageTimeout },
  isResult,
});
const cancelled = says('FAILURE', false);
const succeeded = says('SUCCESS', true, 3000);

const [payment, another] = [{ id: 1 }, { id: 2 }];
const started = { params: { mode: 'INTENT', paymentAddress: uri } };
const sent = (which = payment): AskingAppEvent => ({
  type: 'SENT',
  payment: which,
  started,
});
const sentElsewhere = (params = {}, isAskedForInside = false): AskingAppEvent => ({
  type: 'SENT',
  payment,
  started: { params, isAskedForInside },
});
const answered = (response?: ActionResponse, which = payment): AskingAppEvent => ({
  type: 'ANSWERED',
  payment: which,
  response,
});
const leadsTo = (type: 'FAILED_TXN_RESPONSE' | 'DEFAULT_ACTION_RESPONSE') => ({
  actionSuccess: true,
  actionResponseContext: { type },
});
const declined = answered(leadsTo('FAILED_TXN_RESPONSE'));
const waitsForBank = answered(leadsTo('DEFAULT_ACTION_RESPONSE'));
const declinedLater = (paymentAddress = uri): AskingAppEvent => ({
  type: 'DECLINED_LATER',
  paymentAddress,
});
const unknown = answered();

const told = ({ intentPayData: { Status = 'NOTHING' }, intentClosePageTimeout }: IntentCloseData) =>
  `${Status} in ${intentClosePageTimeout} ms`;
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
    [failsLater, 'HOLD', 'HOLD'],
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
    [asks(), succeeded, { type: 'ASKED' }],
    [failsLater, 'SUCCESS in 3000 ms', 'HOLD'],
  ],
  ['no app hears of a payment that none has asked for', [sent(), declined, declinedLater()], []],
])('%s', (_, events, expected) => {
  let app = noAskingApp;
  const heard: string[] = [];
  events.forEach((event, second) => {
    const [nextApp, effect] = askingAppReducer(app, event, 1000 * (second + 1));
    app = nextApp;
    if (effect) {
      heard.push(effect.type === 'END' ? told(effect.end) : effect.type);
    }
  });
  expect(heard).toEqual(expected);
});

test('an app that has got its result doesn’t affect later payments', () => {
  const [asking] = askingAppReducer(noAskingApp, asks(), 0);
  expect(askingAppReducer(asking, sent(), FIVE_MINUTES)).toEqual([noAskingApp]);
  const [paying] = askingAppReducer(asking, sent(), 1000);
  expect(askingAppReducer(paying, declined, 1000 + HOLD_MS)).toEqual([noAskingApp]);
});

test('a payment can’t be sent any more once its app has been told that it failed', () => {
  const [asking] = askingAppReducer(noAskingApp, asks(), 0);
  expect(isTooLate(asking, started, FIVE_MINUTES - 1)).toBe(false);
  expect(isTooLate(asking, started, FIVE_MINUTES)).toBe(true);
  expect(isTooLate(asking, { ...started, isAskedForInside: true }, FIVE_MINUTES)).toBe(false);
  const [askingAgain] = askingAppReducer(asking, asks(), FIVE_MINUTES);
  expect(isTooLate(askingAgain, started, FIVE_MINUTES)).toBe(false);
});
