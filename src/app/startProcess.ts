import { reportStartTimes } from '@/entry/launch/launchReports';
import { setAapiBaseUrl } from '@/network/client/apiAddress';
import { receiveBackgroundPushes } from '@/outside/push/backgroundMessages';
import { ChatSupportManager } from '@/outside/supportChat/ChatSupportManager';
import { initializeNewRelic, nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { initializeMoEngage } from '@/platform/analytics/engagement';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { fetchVurorovInitOptions } from '@/platform/remoteConfig/getters';
import { ENVIRONMENT, isDevMode, VUROROV_TOKEN } from '@/platform/settings/buildSettings';
import { AsyncStorageUtil } from '@/platform/storage/AsyncStorageUtil';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { statusBarHeight } from '@/platform/system/statusBarHeight';
import { drawListsEarly } from './drawListsEarly';

/** Prepares the process before any screen is rendered, and also if the process has no screen. */
export function startProcess(): void {
  SplashScreenManager.keepSplashScreen();
  drawListsEarly();
  void initAapiBaseUrl();
  initializeNewRelic();
  ChatSupportManager.configureNotifications();
  receiveBackgroundPushes();
  if (ENVIRONMENT !== 'local') {
    silenceConsole();
  }
}

/**
 * Restores the API origin that an earlier launch has stored. Calls before that use the built-in
 * one.
 */
export async function initAapiBaseUrl(): Promise<void> {
  const aapiBaseUrl = await AsyncStorageUtil().getAapiBaseUrl();
  setAapiBaseUrl(aapiBaseUrl);
  reportEvent('AAPI_BASE_URL_EVENT', EVENT_TYPE.AAPI_BASE_URL_INITIALISED, ['Relic'], {
    aapiBaseUrl,
  });
}

/** Console output takes time and may show private data. Events are the only log of a release. */
function silenceConsole(): void {
  const nothing = () => undefined;
  Object.assign(console, { log: nothing, info: nothing, warn: nothing, error: nothing });
}

/**
 * Starts the analytics services. To be called after the first render. The app doesn't wait for
 * them.
 */
export function startAnalytics(): void {
  const startedAt = now();
  if (isDevMode) {
    return;
  }
  void initAnalyticsManager();
  initializeMoEngage();
  unawaited(() => reportStartTimes('TESSEL_LAUNCH', 'APP_LAUNCH', startedAt, { statusBarHeight }));
}

async function initAnalyticsManager(): Promise<void> {
  try {
    await nativeAnalyticsManager.init(
      { token: VUROROV_TOKEN, env: 'PRODUCTION' },
      { ...fetchVurorovInitOptions() },
    );
  } catch (error) {
    console.log('Failed to init Vurorov:', error);
  }
}
