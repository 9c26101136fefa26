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
const onTwo = { url: '/demo/two', routes: [tabs, two], urlInFront: '/demo/two' };
const onSheet = { routes: [tabs, sheet], urlInFront: request };

test.each<[string, Partial<PushSituation>, PushPlace]>([
  ['a request for money', {}, 'SHEET'],
  ['one with a query', { url: `${request}?id=1` }, 'SHEET'],
  ['one over another page', { ...onTwo, url: request }, 'SHEET'],
  ['another page', { url: '/demo/two' }, 'TRAY'],
  ['a page of a website', { url: `https://elsewhere.example${request}` }, 'TRAY'],
  ['a payment', { url: 'upi://pay?pa=ravi@kavora' }, 'TRAY'],

  ['the page in front', onTwo, 'RELOAD'],
  ['the page in front, whatever its query', { ...onTwo, urlInFront: '/demo/two?a=1' }, 'RELOAD'],
  ['its path with another query', { ...onTwo, url: '/demo/two?a=2' }, 'TRAY'],
  ['the tab in front', { url: '/homepage' }, 'RELOAD'],
  ['the tab that was in front', { url: '/homepage', urlInFront: '/cards/home' }, 'TRAY'],
  ['no page, over one without an address', { url: '', urlInFront: undefined }, 'TRAY'],
  ['a page below', { ...onTwo, url: '/homepage' }, 'TRAY'],

  ['the same request again', onSheet, 'RELOAD'],
  ['a request below what it led to', { ...onSheet, urlInFront: '/demo/two' }, 'TRAY'],
  [
    'a request whose page is open below',
    { ...onTwo, url: request, routes: [tabs, { name: 'home', key: request }, two] },
    'TRAY',
  ],

  ...['AmountInput', 'AmountInputV2', 'ChooseToPay', 'UPIRoute', 'mpin'].flatMap(
    (name): [string, Partial<PushSituation>, PushPlace][] => [
      [`a request over ${name}`, { routes: [tabs, { name, key: '/a' }], urlInFront: '/a' }, 'TRAY'],
      [`a request with ${name} below`, { routes: [{ name }, two], urlInFront: '/b' }, 'TRAY'],
      [`the page of ${name} itself`, { url: '/a', routes: [{ name }], urlInFront: '/a' }, 'TRAY'],
    ],
  ),
  ['a request beside the UPI PIN page', { isUPIPinAsked: true }, 'TRAY'],
  ['the page below the UPI PIN page', { ...onTwo, isUPIPinAsked: true }, 'TRAY'],
  ['a request over the scanner', { isScannerOpen: true }, 'TRAY'],
  ['a request while the app is still to be unlocked', { isCheckPostponed: true }, 'TRAY'],
  ['the page below the scanner', { ...onTwo, isScannerOpen: true }, 'RELOAD'],
  ['a request for nobody', { isLoggedIn: false }, 'TRAY'],
  ['the page in front of nobody', { ...onTwo, isLoggedIn: false }, 'TRAY'],
  ['a request on the login page', { routes: [{ name: 'home', key: '/login' }] }, 'TRAY'],
  ['a request before there is a page', { routes: [], urlInFront: undefined }, 'TRAY'],
])('%s', (_, situation, place) => {
  expect(whereToShow({ ...atHome, ...situation })).toBe(place);
});
