import { Routes } from '@/navigation/Routes';
import { decideLanding } from './landing';

const { BottomTab, DeepLinkRoute, ErrorScreen, Home } = Routes;
const tabUrls = ['/homepage', '/cards/home?a=1'];
const onTabs = { tabUrls, areTabsOpen: true, currentRoute: BottomTab };
const situations = {
  tabs: onTabs,
  error: { ...onTabs, currentRoute: ErrorScreen },
  payment: { ...onTabs, currentRoute: Routes.AmountInput },
  locked: { tabUrls, areTabsOpen: false, currentRoute: Routes.MPIN, isUnlocking: true },
  login: { tabUrls, areTabsOpen: false, currentRoute: Home, isSigningIn: true },
};

function land(from: keyof typeof situations, url: string, mode = '', route: Routes = Home) {
  const action = { type: 'NAVIGATION', url, params: mode ? { mode } : {} };
  return decideLanding({ route, action }, situations[from]);
}

const TAB = '/cards/home';
test.each([
  ['a page opens on top', 'tabs', '/a', '', { kind: 'PUSH', route: Home }],
  ['a page can replace the one on top', 'tabs', '/a', 'replace', { kind: 'REPLACE', route: Home }],
  ['a page can close all others', 'tabs', '/a', 'clear', { kind: 'RESET', route: Home }],
  ['a tab opens among the others', 'login', TAB, '', { kind: 'RETURN_TO', route: BottomTab }],
  ['a tab doesn’t close open tabs', 'tabs', TAB, 'clear', { kind: 'RETURN_TO', route: BottomTab }],
  ['a tab can close a login', 'login', TAB, 'clear', { kind: 'RESET', route: Home }],
  ['a tab can close a payment', 'payment', TAB, 'clear', { kind: 'RESET', route: Home }],
  ['an open login page stays', 'login', '/login', 'clear', { kind: 'STAY' }],
  ['the scanner opens', 'tabs', '/qrScanner', '', { kind: 'OPEN_SCANNER' }],
  ['the scanner opens in any mode', 'tabs', '/qrScanner', 'clear', { kind: 'OPEN_SCANNER' }],
  ['unlocking opens a page over home', 'locked', '/a', '', { kind: 'OPEN_OVER_HOME', route: Home }],
  ['unlocking can open a page alone', 'locked', '/a', 'clear', { kind: 'RESET', route: Home }],
  ['unlocking opens a tab alone', 'locked', TAB, '', { kind: 'RESET', route: Home }],
] as const)('%s', (_, from, url, mode, landing) => {
  expect(land(from, url, mode)).toMatchObject(landing);
});

test('the page of a link replaces an error page, and can close a payment', () => {
  const opened = { kind: 'RETURN_TO', route: Home };
  expect(land('tabs', '/a', '', DeepLinkRoute)).toMatchObject({ ...opened, closesError: false });
  expect(land('error', '/a', '', DeepLinkRoute)).toMatchObject({ ...opened, closesError: true });
  const overHome = land('payment', '/a', 'persist_homepage', DeepLinkRoute);
  expect(overHome.kind).toBe('OPEN_OVER_HOME');
});
