import type { Action } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import { fallbackAction, effectOfAnswer } from './pollingEffects';

const action: Action = { type: 'NAVIGATION', url: '/next' };
const link: Action = {
  type: 'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
  params: { updatedLoadingWidgetTitleText: 'Linking your accounts' },
};
const withoutTitle = { ...link, params: { updatedLoadingWidgetTitleText: '' } };
const closeIntentData = { Status: 'SUCCESS' };
const toStatusPage = {
  type: 'RUN',
  action: {
    url: '/txn/paymode/status',
    type: 'NAVIGATION',
    params: { refreshPage: true },
    loginType: 'LOGIN_NOT_REQUIRED',
    tracking: {},
  },
  options: { route: 'UPIRoute', refreshPage: 'HARD_REFRESH', retAction: action },
};
const closing = (intentClosePageTimeout: number) => ({
  type: 'RUN',
  action,
  options: { intentCloseData: { intentPayData: closeIntentData, intentClosePageTimeout } },
});
const toResultForApp = {
  ...toStatusPage,
  options: { ...toStatusPage.options, ...closing(3000).options },
};
const step = { type: 'CLIENT_UPDATE_CL_GET_BALANCE_ACTION', navigationAction: action } as const;
const failed = {
  type: 'FAILED_TXN_RESPONSE',
  dataMap: { mode: 'VPA', paymentAddress: 'ravi@kavora' },
} as const;

const done = 'DEFAULT_ACTION_RESPONSE';
const forApp = 'INTENT_ACTION_RESPONSE';

test.each<[string, string, string, Partial<ActionResponseContext>, unknown]>([
  ['after a payment, its page opens the result', done, 'TRANSACTION', { action }, toStatusPage],
  ['a gift ends like a payment', done, 'REDEMPTION', { action }, toStatusPage],
  ['a bill ends like a payment', done, 'BILLS_ORDER', { action }, toStatusPage],
  [
    'after a card application, the next page is fetched first',
    done,
    'CBC_LEAD_END_STATUS',
    { action },
    {
      type: 'PREFETCH',
      action,
      options: { route: 'home', navigationAnimation: 'ANIMATE_FADE_IN' },
    },
  ],
  [
    'after other waits, the next page closes all others',
    done,
    'AUTOPAY_PAUSE',
    { action },
    { type: 'RUN', action, options: { mode: 'clear' } },
  ],
  [
    'an action can set the title while it runs',
    done,
    'DEVICE_BINDING',
    { action: link },
    { type: 'RUN', action: link, options: { mode: 'clear' }, title: 'Linking your accounts' },
  ],
  [
    'an empty title isn’t shown',
    done,
    'DEVICE_BINDING',
    { action: withoutTitle },
    { type: 'RUN', action: withoutTitle, options: { mode: 'clear' } },
  ],
  ['an answer without an action is ignored', done, 'TRANSACTION', {}, undefined],
  [
    'another app gets the result of a payment',
    forApp,
    'TRANSACTION',
    { action, closeIntentData },
    toResultForApp,
  ],
  [
    'another app gets the result of a gift',
    forApp,
    'REDEMPTION',
    { action, closeIntentData },
    toResultForApp,
  ],
  [
    'another app gets the result of a bill',
    forApp,
    'BILLS_ORDER',
    { action, closeIntentData },
    closing(3000),
  ],
  [
    'the server can delay the result for another app',
    forApp,
    'AUTOPAY_CREATION',
    { action, closeIntentData, pageTimeout: 900 },
    closing(900),
  ],
  [
    'a payment from inside the app is marked as such',
    'IN_APP_INTENT_ACTION_RESPONSE',
    'TRANSACTION',
    { action, closeIntentData },
    {
      ...toResultForApp,
      options: {
        ...toResultForApp.options,
        intentCloseData: { ...closing(3000).options.intentCloseData, isInAppIntent: true },
      },
    },
  ],
  ['a result for another app must not be missing', forApp, 'TRANSACTION', { action }, undefined],
  ['a result without an action is ignored', forApp, 'TRANSACTION', { closeIntentData }, undefined],
  ['a step for the wallet runs', step.type, 'TRANSACTION', step, { type: 'UPDATE_WALLET', step }],
  [
    'a declined payment returns to its amount',
    failed.type,
    'TRANSACTION',
    failed,
    {
      type: 'RETURN_TO_AMOUNT',
      page: {
        url: '/txn/amt/v3',
        requestContext: { ...failed.dataMap, type: 'KVUPI__SEND_MONEY' },
        requestParams: { failedTxnResponseContext: failed },
      },
    },
  ],
  ['an unknown answer is ignored', 'constructor', 'TRANSACTION', { action }, undefined],
])('%s', (_, type, pollingType, fields, expected) => {
  const context = { ...fields, type } as ActionResponseContext;
  expect(effectOfAnswer(context, pollingType)).toEqual(expected);
});

test('the fallback action tells the server why the polling has ended', () => {
  const set = { tracking: {}, loginType: 'LOGIN_NOT_REQUIRED' };
  expect(fallbackAction({}, 'THRESHOLD_REACHED')).toEqual({
    ...set,
    type: '',
    params: { params: { reason: 'THRESHOLD_REACHED' } },
  });
  const fallBackAction: Action = {
    type: 'KVUPI__TXN_STATUS',
    tracking: { ck: 'Retry' },
    params: { id: '1', params: { bank: 'A' } },
  };
  expect(fallbackAction({ fallBackAction }, 'POLLING_ERROR')).toEqual({
    ...set,
    type: 'KVUPI__TXN_STATUS',
    params: { id: '1', params: { bank: 'A', reason: 'POLLING_ERROR' } },
  });
  const binding = { fallBackAction, action: { type: 'KVUPI__DEVICE_BINDING' } };
  expect(fallbackAction(binding, 'POLLING_ERROR').params?.params).toEqual({
    bank: 'A',
    deviceBindingErrorType: 'THRESHOLD_REACHED',
  });
});
