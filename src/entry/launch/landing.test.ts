import { Routes } from '@/navigation/Routes';
import { decideLanding } from './landing';

const { BottomTab, DeepLinkRoute, ErrorScreen, Home } = Routes;
const tabUrls = ['/homepage', '/cards/home?a=1'];
const onTabs = { tabUrls, areTabsOpen: true, currentRoute: BottomTab };
const situations = {
  tabs: onTabs,
  error: { ...onTabs, currentRoute: ErrorScreen },
  payment: { ...onTabs, currentRoute: Routes.AmountInput },
  unlocking: { tabUrls, areTabsOpen: false, currentRoute: Routes.MPIN, isUnlocking: true },
  login: { tabUrls, areTabsOpen: false, currentRoute: Home, isSigningIn: true },
};

test.each([
  ['/a', undefined, Home, 'tabs', { kind: 'PUSH', route: Home }],
  ['/a', 'replace', Home, 'tabs', { kind: 'REPLACE', route: Home }],
  ['/a', 'clear', Home, 'tabs', { kind: 'RESET', route: Home }],
  ['/a', undefined, DeepLinkRoute, 'tabs', { kind: 'RETURN_TO', route: Home, closesError: false }],
  ['/a', undefined, DeepLinkRoute, 'error', { kind: 'RETURN_TO', route: Home, closesError: true }],
  ['/cards/home', undefined, Home, 'login', { kind: 'RETURN_TO', route: BottomTab }],
  ['/cards/home', 'clear', Home, 'tabs', { kind: 'RETURN_TO', route: BottomTab }],
  ['/cards/home', 'clear', Home, 'login', { kind: 'RESET', route: Home }],
  ['/cards/home', 'clear', Home, 'payment', { kind: 'RESET', route: Home }],
  ['/a', 'persist_homepage', DeepLinkRoute, 'payment', { kind: 'OPEN_OVER_HOME' }],
  ['/login', 'clear', Home, 'login', { kind: 'STAY' }],
  ['/qrScanner', undefined, Home, 'tabs', { kind: 'OPEN_SCANNER' }],
  ['/qrScanner', 'clear', Home, 'tabs', { kind: 'OPEN_SCANNER' }],
  ['/a', undefined, Home, 'unlocking', { kind: 'OPEN_OVER_HOME', route: Home }],
  ['/a', 'clear', Home, 'unlocking', { kind: 'RESET', route: Home }],
  ['/cards/home', undefined, Home, 'unlocking', { kind: 'RESET', route: Home }],
] as const)(
  'landing at %s with mode %s and route %s, from %s: %j',
  (url, mode, route, situation, landing) => {
    const action = { type: 'NAVIGATION', url, params: mode ? { mode } : {} };
    expect(decideLanding({ route, action }, situations[situation])).toMatchObject(landing);
  },
);
