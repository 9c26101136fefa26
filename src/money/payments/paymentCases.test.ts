import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { ActionCase, ActionInvocation } from '@/serverPages/actions/ActionInvocation';
import { IntentPayUtil } from './IntentPayUtil';
import { paymentCases, urlBelowNotification } from './paymentCases';

let mockOpened: [route: string, params: PageRouteParams][] = [];

jest.mock('@/navigation/navigationService', () => ({
  push: (...opened: [string, PageRouteParams]) => void mockOpened.push(opened),
  canGoBack: () => false,
}));

function run(type: keyof typeof paymentCases, { action, ...rest }: Partial<ActionInvocation>) {
  mockOpened = [];
  const runCase: ActionCase = paymentCases[type];
  void runCase({ action: { ...action, type }, view: {} as ActionInvocation['view'], ...rest });
  return mockOpened;
}

test('the payment page gets the action and what its caller says', () => {
  const options = { formData: { amount: '10' } };
  const params = { amount: '5', note: 'Tea' };
  const url = '/txn/paymode/status';
  const action = { type: 'KVUPI__AUTOPAY_INIT', params };
  expect(run('KVUPI__AUTOPAY_INIT', { action, options })).toEqual([
    ['UPIRoute', { url, retAction: action, requestParams: options, transactionMode: 'AUTOPAY' }],
  ]);
  expect(run('KVUPI__SEND_MONEY_INIT_V2', { action, options })).toEqual([
    [
      'UPIRoute',
      {
        url,
        retAction: { type: 'KVUPI__SEND_MONEY_INIT_V2', params: { amount: '10', note: 'Tea' } },
        transactionMode: 'UPI',
        screenParams: { isOpeFlow: true },
      },
    ],
  ]);
});

const tabs = (last: string) => ({
  name: 'bottomTab',
  state: { history: [{ key: 'UPI-1' }, { key: `${last}-2` }] },
});
const page = (url: string, key = url) => ({ name: 'home', key, params: { url } });
const notification = { name: 'InAppNotificationScreen', key: '/txn/pending_requests' };

test.each([
  ['null outside of a notification', [tabs('card'), page('/a')], null],
  ['the tab shown last', [tabs('card'), notification], '/cards/home'],
  ['the page below', [tabs('card'), page('/a'), notification], '/a'],
  ['nothing when that has no address', [page('', 'SearchScreen-1'), notification], ''],
  ['nothing when nothing lies below', [notification], ''],
])('who declines a request returns to %s', (_, routes, expected) => {
  expect(urlBelowNotification(routes)).toBe(expected);
});

test.each([
  [{}, 'upi://pay?pa=a@b'],
  [
    { redirectUrl: 'https://a.example' },
    'upi://pay?pa=a@b&redirectionUrl=aHR0cHM6Ly9hLmV4YW1wbGU=',
  ],
  [
    { paymentInitSource: 'CARD', redirectUrl: 'a' },
    'upi://pay?pa=a@b&paymentInitSource=CARD&redirectionUrl=YQ==',
  ],
])('a web page that asks for a payment with %j', (params, qrScannedData) => {
  const action = { type: '', params: { upiIntent: 'upi://pay?pa=a@b', ...params } };
  expect(run('WEBVIEW_PAYMENT_INTENT', { action })).toMatchObject([
    ['AmountInput', { url: '/txn/amt', screenParams: { qrScannedData, isInternalIntent: true } }],
  ]);
});

test('the app that asked for a payment hears at once how it ended', () => {
  const close = jest.spyOn(IntentPayUtil.prototype, 'closeIntentWithData').mockReturnValue();
  const action = { type: '', params: { closeIntentData: { Status: 'SUCCESS' } } };
  run('CLIENT_INTENT_CLOSE', { action });
  run('CLIENT_IN_APP_INTENT_CLOSE', { action });
  run('CLIENT_CANCEL_INTENT_TXN', {});
  const atOnce = { intentClosePageTimeout: 0 };
  expect(close.mock.calls).toEqual([
    [{ ...atOnce, intentPayData: { Status: 'SUCCESS' } }],
    [{ ...atOnce, intentPayData: { Status: 'SUCCESS' }, isInAppIntent: true }],
    [{ ...atOnce, intentPayData: { Status: 'FAILURE' } }],
  ]);
});
