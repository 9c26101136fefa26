import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { resetNavigationStack } from './navigationService';
import { AnimationType, Routes } from './Routes';

/** The login page in place of all that is open. `ret` is the page to return to afterwards. */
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
