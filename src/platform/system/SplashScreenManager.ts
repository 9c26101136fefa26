import { nativeModule } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';

export const SplashScreenManager = {
  /** Until the first `hideSplashScreen`. */
  keepSplashScreen: () => unawaited(() => nativeModule('SplashScreen').keep()),
  /** Several steps of a launch may each find that the app can be seen; `src` says which. */
  async hideSplashScreen(src?: string): Promise<void> {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.APP_PERF,
        eventName: EVENT_TYPE.SPLASH_HIDE,
        params: { msg: 'Hide Splash Screen', src },
      },
      ['Relic'],
    );
    await nativeModule('SplashScreen').hide();
  },
};
