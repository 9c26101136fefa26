import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { resetNavigationStack } from './navigationService';
import { AnimationType, Routes } from './Routes';

/**
 * Closes all pages and opens the login page. `ret` is the page to which the user returns
 * afterwards.
 */
export function redirectToLoginPage(srcContext: string, ret?: string): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.APP_LAUNCH_EVENT,
      eventName: EVENT_TYPE.REDIRECT_TO_LOGIN,
      params: { srcContext, ret },
    },
    ['Vurorov', 'Relic'],
  );
  resetNavigationStack(Routes.Home, {
    url: ret ? `/login?ret=${encodeURIComponent(ret)}` : '/login',
    navigationAnimation: AnimationType.ANIMATE_FADE_IN,
  });
}
