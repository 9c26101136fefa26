/*
 * Carries out a landing: it collects what is open now, has `decideLanding` choose a single change,
 * and makes that change through the navigation service. The choice is kept apart from the doing,
 * so `land` only follows the kind it is given. A launch marked `DIRTY` is reported, and its
 * landing dropped.
 */
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import {
  currentRouteName,
  goBack,
  isRouteOpen,
  onlyOpenUrl,
  push,
  replaceNavigationStack,
  resetNavigationStack,
  resetToRoute,
} from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';
import { dispatch } from '@/platform/store/storeRef';
import { clearAppLaunchState, type AppLaunchState } from '@/session/AuthSlice';
import { reportLaunch } from '../entry/reportLaunch';
import { decideLanding, type Landing } from './decideLanding';

/** Opens the page that the launch leads to, unless the user has begun something else meanwhile. */
export function handleLandingPageContext(
  context: LandingPageContext,
  launchState?: AppLaunchState,
): void {
  // Cleared even when the landing is dropped, so the mark doesn't outlive the landing it was meant
  // for. The check below uses the state that the caller handed in.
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
  land(
    decideLanding(context, {
      tabUrls: [...getBottomTabInitialUrls().values()],
      currentRoute: currentRouteName(),
      areTabsOpen: isRouteOpen(Routes.BottomTab),
      onlyUrl: onlyOpenUrl(),
    }),
  );
}

function land(landing: Landing): void {
  switch (landing.kind) {
    case 'RESET':
      resetNavigationStack(landing.route, landing.params);
      break;
    case 'REPLACE':
      replaceNavigationStack(landing.route, landing.params);
      break;
    case 'PUSH':
      push(landing.route, landing.params);
      break;
    case 'RETURN_TO':
      // A deep link that lands on an error page closes that page first, then goes to the home
      // route.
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
