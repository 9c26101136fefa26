/*
 * Checks the decisions of the amount page as plain functions: a state or a route goes in, and the
 * next step, the page to fetch or the origin of the payment comes out. The constants at the top
 * are the building blocks of the tables. Each row states only what differs from a default that the
 * test body fills in, so a row with an empty object stands for the default itself.
 */
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import {
  nextStep,
  pageToShow,
  paymentOrigin,
  type NextStep,
  type Progress,
} from './amountPageSteps';

/**
 * Its presence alone marks a route as a new payment. What kind of action it is doesn't matter to
 * the functions tested here.
 */
const initialAction: Action = { type: 'KVUPI__QR_SCAN_AND_PAY' };
const scan = { initialAction, qrScannedData: 'upi://pay?pa=a@b' };
/**
 * Keeps the scanned text on purpose of the last test: the origin must be another app although
 * there is a text that would otherwise mean `SCAN`.
 */
const intent = { ...scan, isIntentPay: true };
const requestContext = { mode: 'SCAN' };

/**
 * Leaving out the second argument means success. Answers that lack `actionSuccess` altogether are
 * therefore written out in the table.
 */
const answer = (action: Action | undefined, actionSuccess = true): ActionResponse => ({
  actionSuccess,
  actionResponseContext: { type: 'DEFAULT_ACTION_RESPONSE', action },
});
/**
 * The query must not matter, since only the path is compared with `/txn/amt`.
 */
const toAmount: Action = {
  type: 'NAVIGATION',
  url: '/txn/amt?pa=a@b',
  params: { requestContext },
};
/**
 * Starts with the path of the amount page but isn't equal to it, so it has to count as another
 * action.
 */
const toOther: Action = { type: 'NAVIGATION', url: '/txn/amt/v2' };

/**
 * Has no `name`, so it leads to the general error. With the name `AbortError` it stands for a lost
 * answer. `as const` keeps the status a literal type.
 */
const failure = { status: 'FETCH_ERROR', error: '' } as const;
const sheet = (errorScreenType: string): NextStep => ({ type: 'SHOW_ERROR', errorScreenType });
const run: NextStep = { type: 'RUN_ACTION', action: toOther };

// `NO_SIM` has no variant that leads back, so it passes through unchanged. In the last two rows
// the failure is still there, but `isPassedOn` is looked at first. Otherwise the page would open
// the same error sheet again each time that the user closes it.
test.each<[string, Partial<Progress>, NextStep | undefined]>([
  ['there is no answer yet, the page waits', {}, undefined],
  [
    'the page’s answer is lost, an error sheet opens',
    { pageError: 'LOW_CONNECTIVITY' },
    sheet('LOW_CONNECTIVITY_GO_BACK'),
  ],
  [
    'the page can’t be fetched, an error sheet opens',
    { pageError: 'SOMETHING_WENT_WRONG' },
    sheet('SOMETHING_WENT_WRONG_GO_BACK'),
  ],
  [
    'the page is fetched offline, an error sheet opens',
    { pageError: 'NO_INTERNET' },
    sheet('NO_INTERNET_GO_BACK'),
  ],
  [
    'the page fails for another reason, its own error sheet opens',
    { pageError: 'NO_SIM' },
    sheet('NO_SIM'),
  ],
  [
    'the first answer is lost, an error sheet opens',
    { firstCall: { error: { ...failure, name: 'AbortError' } } },
    sheet('LOW_CONNECTIVITY_GO_BACK'),
  ],
  [
    'the first action fails, an error sheet opens',
    { firstCall: { error: failure } },
    sheet('SOMETHING_WENT_WRONG_GO_BACK'),
  ],
  [
    'the phone is offline, an error sheet opens',
    { firstCall: { error: 'OFFLINE' } },
    sheet('NO_INTERNET_GO_BACK'),
  ],
  [
    'the first action fails under another page, no sheet opens over that',
    { isInFront: false, firstCall: { error: failure } },
    undefined,
  ],
  [
    'the server names its amount page, the page stays',
    { firstCall: { answer: answer(toAmount) } },
    undefined,
  ],
  [
    'the server refuses with another action, that one runs',
    { firstCall: { answer: answer(toOther, false) } },
    run,
  ],
  [
    'the server answers with another action, that one runs',
    { firstCall: { answer: answer(toOther) } },
    run,
  ],
  [
    'the app has already returned the result to another app, the page closes',
    {
      firstCall: {
        answer: { actionResponseContext: { type: 'INTENT_ACTION_RESPONSE', action: toOther } },
      },
    },
    { type: 'LEAVE' },
  ],
  [
    'the server refuses with a message, the page closes',
    { firstCall: { answer: { actionResponseContext: { type: 'TOAST_MESSAGE' } } } },
    { type: 'LEAVE' },
  ],
  [
    'the answer is empty, an error sheet opens',
    { firstCall: { answer: {} } },
    sheet('SOMETHING_WENT_WRONG_GO_BACK'),
  ],
  [
    'the error sheet is open, the page waits',
    { isPassedOn: true, isInFront: false, firstCall: { error: failure } },
    undefined,
  ],
  [
    'the error sheet has closed, the page closes too',
    { isPassedOn: true, firstCall: { error: failure } },
    { type: 'LEAVE' },
  ],
])('when %s', (_, progress, expected) => {
  // There is no `firstCall` here, which is the state before any answer. The row is spread last, so
  // its values win.
  const opened = { isInFront: true, isPassedOn: false, payment: scan, pageError: null };
  expect(nextStep({ ...opened, ...progress })).toEqual(expected);
});

// A code needs both a successful answer and the right path before a page is fetched. A route
// without a first action needs no answer.
test.each<[string, Partial<PageRouteParams>, ActionResponse | undefined, object | undefined]>([
  ['no page is fetched for a code before the answer', { screenParams: scan }, undefined, undefined],
  [
    'the page that the server names for a code is fetched',
    { screenParams: scan },
    answer(toAmount),
    { url: toAmount.url, requestContext },
  ],
  [
    'no page is fetched for a code that the server refuses',
    { screenParams: scan },
    answer(toAmount, false),
    undefined,
  ],
  [
    'no page is fetched for a code that leads elsewhere',
    { screenParams: scan },
    answer(toOther),
    undefined,
  ],
  [
    'the page that the route names is fetched',
    { requestContext },
    undefined,
    { url: '/txn/amt?to=B2', requestContext },
  ],
])('%s', (_, params, given, expected) => {
  // The route has an address in each row. For a code it must be ignored, and only the last row
  // expects it back.
  const page = pageToShow({ url: '/txn/amt?to=B2', ...params }, given);
  // A page named by the route also carries fetch options, so just the two fields of interest are
  // compared. Without a page, the undefined value is compared as it is.
  expect(page && { url: page.url, requestContext: page.requestContext }).toEqual(expected);
});

test('a payment that isn’t made leads back to where it began', () => {
  // The third payment is both an intent and internal, and the internal one wins. An empty payment
  // falls back to `PAGE`.
  expect([scan, intent, { ...intent, isInternalIntent: true }, {}].map(paymentOrigin)).toEqual([
    'SCAN',
    'OTHER_APP',
    'PAGE',
    'PAGE',
  ]);
});
