import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { currentRouteName, openRoutes, resetNavigationStack } from './navigationService';
import { pathOf } from './routeDescriptor';
import { AnimationType, Routes } from './Routes';

/**
 * Closes all pages and opens the login page. `ret` is the page to which the user returns
 * afterwards.
 */
export function redirectToLoginPage(srcContext: string, ret?: string): void {
  reportEvent('APP_LAUNCH_EVENT', EVENT_TYPE.REDIRECT_TO_LOGIN, ['Vurorov', 'Relic'], {
    srcContext,
    ret,
  });
  resetNavigationStack(Routes.Home, {
    url: ret ? `/login?ret=${encodeURIComponent(ret)}` : '/login',
    navigationAnimation: AnimationType.ANIMATE_FADE_IN,
  });
}

/**
 * Whether the user is on the login page, or has gone on from there, such as to the page for the
 * code from the SMS. No late answer may send them back to the beginning then.
 */
export function isSigningIn(): boolean {
  const { url = '' } = openRoutes()[0]?.params ?? {};
  return pathOf(url) === '/login' && currentRouteName() !== Routes.ErrorScreen;
}
