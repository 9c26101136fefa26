import { nativeModule } from '@/native/nativeModule';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';

export const SplashScreenManager = {
  /** Keeps the splash screen on until `hideSplashScreen` is called for the first time. */
  keepSplashScreen: () => unawaited(() => nativeModule('SplashScreen').keep()),
  /** Several steps of a launch may call this. `src` names the step for the event. */
  async hideSplashScreen(src?: string): Promise<void> {
    reportEvent('APP_PERF', EVENT_TYPE.SPLASH_HIDE, ['Relic'], { msg: 'Hide Splash Screen', src });
    await nativeModule('SplashScreen').hide();
  },
};
