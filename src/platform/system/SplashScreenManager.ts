import { nativeModule } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';

export const SplashScreenManager = {
  /** Keeps the splash screen on until `hideSplashScreen` is called for the first time. */
  keepSplashScreen: () => unawaited(() => nativeModule('SplashScreen').keep()),
  /** Several steps of a launch may call this. `src` names the step for the event. */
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
