import { IntentPayUtil } from '@/money/payments/IntentPayUtil';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import {
  currentRouteName,
  goBack,
  isRouteOpen,
  navigateToHomepage,
  push,
  reopenPages,
  replaceNavigationStack,
  resetAndPersistHomepage,
  resetNavigationStack,
  resetToRoute,
} from '@/navigation/navigationService';
import { isSigningIn } from '@/navigation/redirectToLoginPage';
import { pathOf } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { LandingPageContext } from '@/network/wire/session';
import { Upswing } from '@/outside/partnerCards/Upswing';
import { dispatch } from '@/platform/storeRef';
import { clearAppLaunchState, type AppLaunchState } from '@/session/AuthSlice';
import { reportLaunch } from './launchReports';

/** Opens the landing page, unless the user has begun something else in the meantime. */
export function handleLandingPageContext(
  context: LandingPageContext,
  launchState?: AppLaunchState,
  isUnlocking = false,
): void {
  dispatch(clearAppLaunchState());
  if (launchState === 'DIRTY') {
    const msg = 'Client Triggers performed before User State Response';
    const { url: lpcURL, type: lpcActionType } = context.action ?? {};
    reportLaunch('APP_LAUNCH_DIRTY', {
      en: 'APP_LAUNCH_DIRTY',
      params: { msg, lpcURL, lpcActionType },
    });
    return;
  }
  applyLanding(
    decideLanding(context, {
      tabUrls: [...getBottomTabInitialUrls().values()],
      currentRoute: currentRouteName(),
      areTabsOpen: isRouteOpen(Routes.BottomTab),
      isSigningIn: isSigningIn(),
      isUnlocking,
    }),
  );
}

/**
 * Replaces the locked pages after the user has unlocked the app. This opens the pages that were
 * open before, or else the landing page that was waiting, or else the home tab.
 */
export function openAfterUnlocking(landing?: LandingPageContext): void {
  if (landing?.openPages?.length && !IntentPayUtil.getInstance().hasGivenUp()) {
    reopenPages(landing.openPages);
    return;
  }
  const action = landing?.action;
  if (!action) {
    navigateToHomepage();
    return;
  }
  handleLandingPageContext(landing, undefined, true);
  if (action.type === 'CLIENT_UPSWING_INVOKE_DEEPLINKS') {
    Upswing.initializeSdkViaDeeplink(action);
  }
}

/** Describes which pages are open when the landing page is about to open. */
interface LandingSituation {
  /** Addresses of the bottom tabs. */
  tabUrls: readonly string[];
  /** The route that the user sees. */
  currentRoute?: string;
  areTabsOpen: boolean;
  isSigningIn?: boolean;
  /** The user has just unlocked the app, and only the pages for that are open. */
  isUnlocking?: boolean;
}

/** How the landing page changes the stack of open pages. */
type Landing =
  | {
      kind: 'RESET' | 'REPLACE' | 'PUSH' | 'OPEN_OVER_HOME';
      route: Routes;
      params: PageRouteParams;
    }
  /** Returns to the open page of this route, even if that page has another address. */
  | { kind: 'RETURN_TO'; route: Routes; params: PageRouteParams; closesError?: boolean }
  | { kind: 'OPEN_SCANNER' }
  | { kind: 'STAY' };

const HOME_URL = '/homepage';

export function decideLanding(context: LandingPageContext, situation: LandingSituation): Landing {
  const { route = Routes.Home, action, screenParams } = context;
  const url = action?.url || HOME_URL;
  const { mode } = (action?.params ?? {}) as { mode?: string };
  const params: PageRouteParams = {
    url,
    screenType: action?.screenType,
    requestParams: action?.params,
    ...screenParams,
  };
  const isTab = situation.tabUrls.some((tabUrl) => pathOf(tabUrl) === url);
  const { currentRoute, areTabsOpen, isUnlocking } = situation;
  if (url === '/qrScanner') {
    return { kind: 'OPEN_SCANNER' };
  }
  if (mode === 'clear') {
    if (url === '/login' && situation.isSigningIn) {
      // The app opens the login page by itself before the server's answer names it.
      return { kind: 'STAY' };
    }
    return isTab && areTabsOpen && currentRoute !== Routes.AmountInput
      ? { kind: 'RETURN_TO', route: Routes.BottomTab, params }
      : { kind: 'RESET', route, params };
  }
  if (isUnlocking || mode === 'persist_homepage') {
    return { kind: isTab ? 'RESET' : 'OPEN_OVER_HOME', route, params };
  }
  if (mode === 'replace') {
    return { kind: 'REPLACE', route, params };
  }
  if (route === Routes.DeepLinkRoute) {
    const closesError = currentRoute === Routes.ErrorScreen;
    return { kind: 'RETURN_TO', route: Routes.Home, params, closesError };
  }
  return isTab
    ? { kind: 'RETURN_TO', route: Routes.BottomTab, params }
    : { kind: 'PUSH', route, params };
}

function applyLanding(landing: Landing): void {
  switch (landing.kind) {
    case 'RESET':
      resetNavigationStack(landing.route, landing.params);
      break;
    case 'REPLACE':
      replaceNavigationStack(landing.route, landing.params);
      break;
    case 'OPEN_OVER_HOME':
      resetAndPersistHomepage(landing.route, landing.params);
      break;
    case 'PUSH':
      push(landing.route, landing.params);
      break;
    case 'RETURN_TO':
      if (landing.closesError) {
        goBack();
      }
      push(landing.route, landing.params, true);
      break;
    case 'OPEN_SCANNER':
      resetToRoute(Routes.ScanAndPay, { requestParams: { addHardwareBackpressHandler: true } });
      break;
    case 'STAY':
  }
}

/** The error page for an entry that only the server can resolve, while the phone is offline. */
export const noInternetLanding = (): LandingPageContext => ({
  route: Routes.ErrorScreen,
  action: {
    url: '/errorScreen',
    type: 'NAVIGATION',
    tracking: {},
    loginType: 'LOGIN_NOT_REQUIRED',
    params: {},
  },
  screenParams: { errorScreenType: 'NO_INTERNET_APP_ENTRY' },
  invokeBiometric: false,
});

/** Whether only the error page opens, while the entry still waits for its own page. */
export const isNoInternetLanding = ({ screenParams }: LandingPageContext): boolean =>
  screenParams?.errorScreenType === 'NO_INTERNET_APP_ENTRY';
