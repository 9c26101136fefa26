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

const initialAction: Action = { type: 'KVUPI__QR_SCAN_AND_PAY' };
const scan = { initialAction, qrScannedData: 'upi://pay?pa=a@b' };
const intent = { ...scan, isIntentPay: true };
const requestContext = { mode: 'SCAN' };

const answer = (action: Action | undefined, actionSuccess = true): ActionResponse => ({
  actionSuccess,
  actionResponseContext: { type: 'DEFAULT_ACTION_RESPONSE', action },
});
const toAmount: Action = {
  type: 'NAVIGATION',
  url: '/txn/amt?pa=a@b',
  params: { requestContext },
};
const toOther: Action = { type: 'NAVIGATION', url: '/txn/amt/v2' };

const failure = { status: 'FETCH_ERROR', error: '' } as const;
const sheet = (errorScreenType: string): NextStep => ({ type: 'SHOW_ERROR', errorScreenType });
const run: NextStep = { type: 'RUN_ACTION', action: toOther };

test.each<[string, Partial<Progress>, NextStep | undefined]>([
  ['nothing has come', {}, undefined],
  [
    'the page’s answer is lost',
    { pageError: 'LOW_CONNECTIVITY' },
    sheet('LOW_CONNECTIVITY_GO_BACK'),
  ],
  ['the page fails', { pageError: 'SOMETHING_WENT_WRONG' }, sheet('SOMETHING_WENT_WRONG_GO_BACK')],
  ['the page is asked for offline', { pageError: 'NO_INTERNET' }, sheet('NO_INTERNET_GO_BACK')],
  ['the page fails otherwise', { pageError: 'NO_SIM' }, sheet('NO_SIM')],
  [
    'the action’s answer is lost',
    { firstCall: { error: { ...failure, name: 'AbortError' } } },
    sheet('LOW_CONNECTIVITY_GO_BACK'),
  ],
  ['the action fails', { firstCall: { error: failure } }, sheet('SOMETHING_WENT_WRONG_GO_BACK')],
  ['the phone is offline', { firstCall: { error: 'OFFLINE' } }, sheet('NO_INTERNET_GO_BACK')],
  [
    'the action fails under another page',
    { isInFront: false, firstCall: { error: failure } },
    undefined,
  ],
  ['the server names its page', { firstCall: { answer: answer(toAmount) } }, undefined],
  ['the server refuses and leads on', { firstCall: { answer: answer(toOther, false) } }, run],
  ['the server leads elsewhere', { firstCall: { answer: answer(toOther) } }, run],
  [
    'the app has followed that',
    { payment: intent, isInFront: false, firstCall: { answer: answer(toOther, false) } },
    { type: 'HAND_ON' },
  ],
  [
    'the server refuses with a message',
    { firstCall: { answer: { actionResponseContext: { type: 'TOAST_MESSAGE' } } } },
    { type: 'LEAVE' },
  ],
  ['the server says nothing', { firstCall: { answer: {} } }, sheet('SOMETHING_WENT_WRONG_GO_BACK')],
  [
    'the sheet is open',
    { isHandedOn: true, isInFront: false, firstCall: { error: failure } },
    undefined,
  ],
  ['the sheet has closed', { isHandedOn: true, firstCall: { error: failure } }, { type: 'LEAVE' }],
])('when %s', (_, progress, expected) => {
  const opened = { isInFront: true, isHandedOn: false, payment: scan, pageError: null };
  expect(nextStep({ ...opened, ...progress })).toEqual(expected);
});

test.each<[string, Partial<PageRouteParams>, ActionResponse | undefined, object | undefined]>([
  ['a code before the answer', { screenParams: scan }, undefined, undefined],
  ['a code', { screenParams: scan }, answer(toAmount), { url: toAmount.url, requestContext }],
  ['a code that is refused', { screenParams: scan }, answer(toAmount, false), undefined],
  ['a code that leads elsewhere', { screenParams: scan }, answer(toOther), undefined],
  ['an address', { requestContext }, undefined, { url: '/txn/amt?to=B2', requestContext }],
])('the page of %s', (_, params, given, expected) => {
  const page = pageToShow({ url: '/txn/amt?to=B2', ...params }, given);
  expect(page && { url: page.url, requestContext: page.requestContext }).toEqual(expected);
});

test('a payment that comes to nothing leads back to where it came from', () => {
  expect([scan, intent, { ...intent, isInternalIntent: true }, {}].map(paymentOrigin)).toEqual([
    'SCAN',
    'OTHER_APP',
    'PAGE',
    'PAGE',
  ]);
});
