import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { ActionCase, ActionInvocation } from '@/serverPages/actions/ActionInvocation';
import { IntentPayUtil } from './IntentPayUtil';
import { paymentCases, urlBelowNotification } from './paymentCases';

let mockOpened: [route: string, params: PageRouteParams][] = [];

jest.mock('@/navigation/navigationService', () => ({
  push: (...opened: [string, PageRouteParams]) => void mockOpened.push(opened),
  pushOnTop: (...opened: [string, PageRouteParams]) => void mockOpened.push(opened),
  openRoutes: () => [],
  canGoBack: () => false,
}));

function run(type: keyof typeof paymentCases, { action, ...rest }: Partial<ActionInvocation>) {
  mockOpened = [];
  const runCase: ActionCase = paymentCases[type];
  void runCase({ action: { ...action, type }, view: {} as ActionInvocation['view'], ...rest });
  return mockOpened;
}

test('the payment page gets the action together with the options of its caller', () => {
  const options = { formData: { amount: '10', shownPayee: { vpa: 'meera@kavora' } } };
  const params = { amount: '5', note: 'Tea' };
  const url = '/txn/paymode/status';
  const action = { type: 'KVUPI__AUTOPAY_INIT', params };
  expect(run('KVUPI__AUTOPAY_INIT', { action, options })).toEqual([
    [
      'UPIRoute',
      {
        url,
        retAction: action,
        requestParams: options,
        transactionMode: 'AUTOPAY',
        screenParams: { outsideRequest: 0 },
      },
    ],
  ]);
  expect(run('KVUPI__SEND_MONEY_INIT_V2', { action, options })).toEqual([
    [
      'UPIRoute',
      {
        url,
        retAction: { type: 'KVUPI__SEND_MONEY_INIT_V2', params: { amount: '10', note: 'Tea' } },
        transactionMode: 'UPI',
        screenParams: { outsideRequest: 0, isOpeFlow: true, shownPayee: { vpa: 'meera@kavora' } },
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
  ['no address if no push message is open', [tabs('card'), page('/a')], null],
  ['the address of the tab that was shown last', [tabs('card'), notification], '/cards/home'],
  [
    'the address of the page under the push message',
    [tabs('card'), page('/a'), notification],
    '/a',
  ],
  ['an empty address if that page has none', [page('', 'SearchScreen-1'), notification], ''],
  ['an empty address if no page lies under the push message', [notification], ''],
])('declining a request for money sends the server %s', (_, routes, expected) => {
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
])('a payment for a web page with %j asks for the amount of %s', (params, qrScannedData) => {
  const action = { type: '', params: { upiIntent: 'upi://pay?pa=a@b', ...params } };
  expect(run('WEBVIEW_PAYMENT_INTENT', { action })).toMatchObject([
    ['AmountInput', { url: '/txn/amt', screenParams: { qrScannedData, isInternalIntent: true } }],
  ]);
});

test('whoever asked for a payment gets its result at once', () => {
  const close = jest.spyOn(IntentPayUtil.prototype, 'closeIntentWithData').mockReturnValue(true);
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
