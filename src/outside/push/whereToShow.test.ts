/*
 * Checks `whereToShow` with a table of situations. Each row replaces some fields of `atHome`,
 * where a signed-in user looks at the first tab and a request for money opens as a sheet. The rows
 * for TRAY and RELOAD therefore show what their own changes do to that result.
 */
import { whereToShow, type PushPlace, type PushSituation } from './whereToShow';

const request = '/txn/pending_requests';
const tabs = { name: 'bottomTab', key: '/homepage' };
const two = { name: 'home', key: '/demo/two' };
const sheet = { name: 'InAppNotificationScreen', key: request };

const atHome: PushSituation = {
  url: request,
  routes: [tabs],
  urlInFront: '/homepage',
  isUPIPinAsked: false,
  isScannerOpen: false,
  isLoggedIn: true,
};
/**
 * This also replaces the address of the message, so rows about a request over this page set `url`
 * again after the spread.
 */
const onTwo = { url: '/demo/two', routes: [tabs, two], urlInFront: '/demo/two' };
const onSheet = { routes: [tabs, sheet], urlInFront: request };

// Queries count differently in the two checks. For a sheet, `?id=1` is cut off before the look-up.
// For a refresh, `/demo/two` matches a page in front with `?a=1`, but `/demo/two?a=2` doesn't
// match plain `/demo/two`. An open scanner prevents a sheet but not a refresh, while the UPI PIN
// prevents both. A payment route prevents a sheet at any depth, but a refresh only when it is on
// top.
test.each<[string, PushPlace, Partial<PushSituation>]>([
  ['a request for money', 'SHEET', {}],
  ['a request with a query', 'SHEET', { url: `${request}?id=1` }],
  ['a request over another page', 'SHEET', { ...onTwo, url: request }],
  ['a message for another page', 'TRAY', { url: '/demo/two' }],
  ['a message for a page of a website', 'TRAY', { url: `https://elsewhere.example${request}` }],
  ['a message for a payment', 'TRAY', { url: 'upi://pay?pa=ravi@kavora' }],

  ['a message for the page in front', 'RELOAD', onTwo],
  [
    'a message without the query of the page in front',
    'RELOAD',
    { ...onTwo, urlInFront: '/demo/two?a=1' },
  ],
  [
    'a message for the page in front with another query',
    'TRAY',
    { ...onTwo, url: '/demo/two?a=2' },
  ],
  ['a message for the tab in front', 'RELOAD', { url: '/homepage' }],
  [
    'a message for a tab that is no longer in front',
    'TRAY',
    { url: '/homepage', urlInFront: '/cards/home' },
  ],
  [
    'a message without a page, over a page without an address',
    'TRAY',
    { url: '', urlInFront: undefined },
  ],
  ['a message for a page below the one in front', 'TRAY', { ...onTwo, url: '/homepage' }],

  ['the request that is in front already', 'RELOAD', onSheet],
  ['a request that is open below another page', 'TRAY', { ...onSheet, urlInFront: '/demo/two' }],
  [
    'a request whose page is open below',
    'TRAY',
    { ...onTwo, url: request, routes: [tabs, { name: 'home', key: request }, two] },
  ],

  ...['AmountInput', 'AmountInputV2', 'ChooseToPay', 'UPIRoute', 'mpin'].flatMap(
    (name): [string, PushPlace, Partial<PushSituation>][] => [
      [`a request over ${name}`, 'TRAY', { routes: [tabs, { name, key: '/a' }], urlInFront: '/a' }],
      [`a request with ${name} below`, 'TRAY', { routes: [{ name }, two], urlInFront: '/b' }],
      [
        `a message for the page of ${name} itself`,
        'TRAY',
        { url: '/a', routes: [{ name }], urlInFront: '/a' },
      ],
    ],
  ),
  ['a request while the UPI PIN is asked for', 'TRAY', { isUPIPinAsked: true }],
  ['a message for the page below the UPI PIN page', 'TRAY', { ...onTwo, isUPIPinAsked: true }],
  ['a request over the scanner', 'TRAY', { isScannerOpen: true }],
  ['a request before the app is unlocked', 'TRAY', { isCheckPostponed: true }],
  ['a message for the page below the scanner', 'RELOAD', { ...onTwo, isScannerOpen: true }],
  ['a request while nobody is signed in', 'TRAY', { isLoggedIn: false }],
  [
    'a message for the page in front while nobody is signed in',
    'TRAY',
    { ...onTwo, isLoggedIn: false },
  ],
  ['a request on the login page', 'TRAY', { routes: [{ name: 'home', key: '/login' }] }],
  ['a request before any page is open', 'TRAY', { routes: [], urlInFront: undefined }],
])('the place for %s is %s', (_, place, situation) => {
  // The row is spread last, so its fields win. Even an explicit `undefined` replaces the default,
  // which is how a row gets no `urlInFront`.
  expect(whereToShow({ ...atHome, ...situation })).toBe(place);
});
