/*
 * Checks the order in which `chooseLayout` weighs its inputs. Most rows set two or more inputs
 * that ask for different layouts, and the expected result shows which one wins. Each row lists
 * only what differs from a plain online page state.
 */
import { chooseLayout } from './pageLayouts';

const page = { slots: [{}] };
const ofType = (pageType: string) => ({ ...page, pageData: { layoutParams: { pageType } } });
/**
 * Has both a scanner and a page type with its own layout, so it can show that the camera wins over
 * the page type. The scanner is in the second slot, so looking at the first one alone isn't
 * enough.
 */
const withCamera = {
  ...ofType('ANIMATED_MULTI_WIDGET_PAGE'),
  slots: [{}, { widget: { type: 'QRCODE_SCANNER_WIDGET' } }],
};
const errorType = 'LOW_CONNECTIVITY';

const sheet = (content: string) => ({ kind: 'SHEET', content });
const own = (name: string) => ({ kind: 'OWN', name });
const noInternet = { kind: 'ERROR', errorType: 'NO_INTERNET' };

// The order is sheet, web page, error, missing page, ledger, screen type, camera, page type, and
// then the plain list. In the last row, `Search` names a layout, but only for a screen type, so
// the choice falls through to the list.
test.each([
  ['a sheet prefers its page', { screenType: 'BottomSheet', page, errorType }, sheet('PAGE')],
  [
    'without a page, a sheet prefers its loader',
    { screenType: 'BottomSheet', isLoading: true, errorType },
    sheet('LOADER'),
  ],
  ['a sheet can show an error', { screenType: 'BottomSheet', errorType }, sheet('ERROR')],
  ['a sheet can be empty', { screenType: 'BottomSheet' }, sheet('NOTHING')],
  [
    'other screens prefer the error',
    { screenType: 'Search', page, errorType },
    { kind: 'ERROR', errorType },
  ],
  ['a screen is empty while it loads', { isLoading: true }, { kind: 'NOTHING' }],
  ['a web page needs no page of the server', { screenType: 'WebView' }, own('WebView')],
  ['a web page ignores other pages', { screenType: 'WebView', page, errorType }, own('WebView')],
  ['a web page needs a connection', { screenType: 'WebView', isOnline: false }, noInternet],
  [
    'the ledger has its own layout',
    { path: '/txn/history_v3', screenType: 'Search', page },
    own('LEDGER'),
  ],
  [
    'without filters, the ledger is a plain list',
    { path: '/txn/history_v3', page, hasLedgerFilter: false },
    { kind: 'LIST' },
  ],
  ['the screen type precedes a camera', { screenType: 'Search', page: withCamera }, own('Search')],
  ['a camera precedes the page type', { page: withCamera }, own('CAMERA')],
  [
    'a page type can name the layout',
    { page: ofType('SPLIT_BOTTOM_SHEET_VIEW') },
    own('SPLIT_BOTTOM_SHEET_VIEW'),
  ],
  [
    'a page type can’t name the layout of a screen type',
    { screenType: 'CustomBottomSheet', page: ofType('Search') },
    { kind: 'LIST' },
  ],
])('%s', (_, state, layout) => {
  // The ledger filter is on by default, but the path `/a` keeps the other rows away from the
  // ledger layout.
  const plain = { path: '/a', isLoading: false, isOnline: true, hasLedgerFilter: true };
  expect(chooseLayout({ ...plain, ...state })).toMatchObject(layout);
});
