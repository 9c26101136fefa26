import { chooseLayout } from './pageLayouts';

const page = { slots: [{}] };
const ofType = (pageType: string) => ({ ...page, pageData: { layoutParams: { pageType } } });
const withCamera = {
  ...ofType('ANIMATED_MULTI_WIDGET_PAGE'),
  slots: [{}, { widget: { type: 'QRCODE_SCANNER_WIDGET' } }],
};
const errorType = 'LOW_CONNECTIVITY';

const sheet = (content: string) => ({ kind: 'SHEET', content });
const own = (name: string) => ({ kind: 'OWN', name });
const noInternet = { kind: 'ERROR', errorType: 'NO_INTERNET' };

test.each([
  [{ screenType: 'BottomSheet', page, errorType }, sheet('PAGE')],
  [{ screenType: 'BottomSheet', isLoading: true, errorType }, sheet('LOADER')],
  [{ screenType: 'BottomSheet', errorType }, sheet('ERROR')],
  [{ screenType: 'BottomSheet' }, sheet('NOTHING')],
  [
    { screenType: 'Search', page, errorType },
    { kind: 'ERROR', errorType },
  ],
  [{ isLoading: true }, { kind: 'NOTHING' }],
  [{ screenType: 'WebView' }, own('WebView')],
  [{ screenType: 'WebView', page, errorType }, own('WebView')],
  [{ screenType: 'WebView', isOnline: false }, noInternet],
  [{ path: '/txn/history_v3', screenType: 'Search', page }, own('LEDGER')],
  [{ path: '/txn/history_v3', page, hasLedgerFilter: false }, { kind: 'LIST' }],
  [{ screenType: 'Search', page: withCamera }, own('Search')],
  [{ page: withCamera }, own('CAMERA')],
  [{ page: ofType('SPLIT_BOTTOM_SHEET_VIEW') }, own('SPLIT_BOTTOM_SHEET_VIEW')],
  [{ screenType: 'CustomBottomSheet', page: ofType('Search') }, { kind: 'LIST' }],
])('the layout of %j is %j', (state, layout) => {
  const plain = { path: '/a', isLoading: false, isOnline: true, hasLedgerFilter: true };
  expect(chooseLayout({ ...plain, ...state })).toMatchObject(layout);
});
