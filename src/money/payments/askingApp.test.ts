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

// The events follow each other by a second.
test.each<[string, AskingAppEvent[], string[]]>([
  ['walks away: it hears so after five minutes', [asks()], [failsLater]],
  [
    'cancels: it hears so at once, and nothing more',
    [asks(), cancelled, sent()],
    [failsLater, failsNow],
  ],
  [
    'pays: it hears the result alone',
    [asks(), sent(), waitsForBank, succeeded, cancelled],
    [failsLater, 'HOLD', 'SUCCESS in 3000 ms'],
  ],
  [
    'is asked again before the result has arrived: it still hears the result',
    [asks(), sent(), waitsForBank, succeeded, asks()],
    [failsLater, 'HOLD', 'SUCCESS in 3000 ms'],
  ],
  [
    'is declined: the five minutes start again',
    [asks(), sent(), declined],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'is refused by the server: the same',
    [asks(), sent(), answered({ actionSuccess: false })],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'is declined after a wait: the same',
    [asks(), sent(), waitsForBank, declinedLater()],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'waits for the bank while another payment is declined: it hears nothing',
    [asks(), sent(), waitsForBank, declinedLater('ravi@kavora')],
    [failsLater, 'HOLD'],
  ],
  [
    'doesn’t know what became of the payment: no failure is told',
    [asks(), sent(), unknown, cancelled],
    [failsLater, 'HOLD', 'NOTHING in 0 ms'],
  ],
  [
    'asks again and learns of the decline: the five minutes start again',
    [asks(), sent(), unknown, sent(), declined],
    [failsLater, 'HOLD', 'HOLD', failsLater],
  ],
  [
    'is declined after a payment of unknown outcome: no failure is told',
    [asks(), sent(another), answered(undefined, another), sent(), declined],
    [failsLater, 'HOLD', 'HOLD'],
  ],
  [
    'asks once more for the same order, which may be paid: no failure is told',
    [asks(), sent(), unknown, asks()],
    [failsLater, 'HOLD', 'HOLD'],
  ],
  [
    'is asked by another app, then once more for an order that may be paid: no failure is told',
    [asks(), sent(), unknown, asks('upi://pay?pa=b@c'), asks()],
    [failsLater, 'HOLD', failsLater, 'HOLD'],
  ],
  [
    'goes on to another app’s payment: that has five minutes of its own',
    [asks(), sent(), asks('upi://pay?pa=b@c'), unknown],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'checks a balance or pays somebody else: the five minutes start again after it',
    [asks(), sentElsewhere(), unknown],
    [failsLater, 'HOLD', failsLater],
  ],
  [
    'pays in a way that names the order only: it counts as paid for the app',
    [asks(), sentElsewhere({ paymentAddress: uri, mode: 'MOBILE_NUMBER' }), unknown],
    [failsLater, 'HOLD'],
  ],
  [
    'pays for a web page inside this app: the five minutes start again after it',
    [asks(), sentElsewhere({ mode: 'INTENT' }, true), waitsForBank],
    [failsLater, 'HOLD', failsLater],
  ],
  ['pays when no app waits: nobody hears of it', [sent(), declined, declinedLater()], []],
])('an app asks for a payment, and the user %s', (_, events, expected) => {
  let app = noAskingApp;
  const heard: string[] = [];
  events.forEach((event, second) => {
    const [following, effect] = askingAppReducer(app, event, 1000 * (second + 1));
    app = following;
    if (effect) {
      heard.push(effect.type === 'END' ? told(effect.end) : effect.type);
    }
  });
  expect(heard).toEqual(expected);
});

test('an app that has heard its end has no part in later payments', () => {
  const [asking] = askingAppReducer(noAskingApp, asks(), 0);
  expect(askingAppReducer(asking, sent(), FIVE_MINUTES)).toEqual([noAskingApp]);
  const [paying] = askingAppReducer(asking, sent(), 1000);
  expect(askingAppReducer(paying, declined, 1000 + HOLD_MS)).toEqual([noAskingApp]);
});

test('a payment can’t be sent any more once its app has heard that it failed', () => {
  const [asking] = askingAppReducer(noAskingApp, asks(), 0);
  expect(isTooLate(asking, started, FIVE_MINUTES - 1)).toBe(false);
  expect(isTooLate(asking, started, FIVE_MINUTES)).toBe(true);
  expect(isTooLate(asking, { ...started, isAskedForInside: true }, FIVE_MINUTES)).toBe(false);
  const [askingAgain] = askingAppReducer(asking, asks(), FIVE_MINUTES);
  expect(isTooLate(askingAgain, started, FIVE_MINUTES)).toBe(false);
});
