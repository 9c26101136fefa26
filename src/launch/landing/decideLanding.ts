import { pathOf } from '@/navigation/pathOf';
import { Routes } from '@/navigation/Routes';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';

/** What is open when the app lands. */
export interface LandingSetting {
  /** Addresses of the bottom tabs. */
  tabUrls: readonly string[];
  /** The route that the user sees. */
  currentRoute?: string;
  areTabsOpen: boolean;
  /** Address of the page that is open alone. */
  onlyUrl?: string;
}

/** The one change that a landing makes to the pages that are open. */
export type Landing =
  | { kind: 'RESET' | 'REPLACE' | 'PUSH'; route: Routes; params: PageRouteParams }
  /** Goes to the tabs that are open, or to the open page of the route, whatever it shows now. */
  | { kind: 'RETURN_TO'; route: Routes; params: PageRouteParams; closesError?: boolean }
  | { kind: 'OPEN_SCANNER' }
  | { kind: 'STAY' };

const HOME_URL = '/homepage';

export function decideLanding(context: LandingPageContext, setting: LandingSetting): Landing {
  const { route = Routes.Home, action, screenParams } = context;
  const url = action?.url || HOME_URL;
  const { mode } = (action?.params ?? {}) as { mode?: string };
  const params: PageRouteParams = {
    url,
    screenType: action?.screenType,
    requestParams: action?.params,
    ...screenParams,
  };
  const isTab = setting.tabUrls.some((tabUrl) => pathOf(tabUrl) === url);
  const { currentRoute, areTabsOpen } = setting;
  if (mode === 'clear') {
    if (url === setting.onlyUrl && Object.keys(action?.params ?? {}).length === 1) {
      // The login page opens by itself before the server says so; once is enough to ask for it.
      return { kind: 'STAY' };
    }
    return isTab && areTabsOpen && currentRoute !== Routes.AmountInput
      ? { kind: 'RETURN_TO', route: Routes.BottomTab, params }
      : { kind: 'RESET', route, params };
  }
  if (mode === 'replace') {
    return { kind: 'REPLACE', route, params };
  }
  if (url === '/qrScanner') {
    return { kind: 'OPEN_SCANNER' };
  }
  if (route === Routes.DeepLinkRoute) {
    const closesError = currentRoute === Routes.ErrorScreen;
    return { kind: 'RETURN_TO', route: Routes.Home, params, closesError };
  }
  return isTab
    ? { kind: 'RETURN_TO', route: Routes.BottomTab, params }
    : { kind: 'PUSH', route, params };
}
