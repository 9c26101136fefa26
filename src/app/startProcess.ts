import { reportStartTimes } from '@/entry/launch/launchReports';
import { setAapiBaseUrl } from '@/network/client/apiAddress';
import { receiveBackgroundPushes } from '@/outside/push/backgroundMessages';
import { ChatSupportManager } from '@/outside/supportChat/ChatSupportManager';
import { initializeNewRelic, nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { initializeMoEngage } from '@/platform/analytics/engagement';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { fetchVurorovInitOptions } from '@/platform/remoteConfig/getters';
import { ENVIRONMENT, isDevMode, VUROROV_TOKEN } from '@/platform/settings/buildSettings';
import { AsyncStorageUtil } from '@/platform/storage/AsyncStorageUtil';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { statusBarHeight } from '@/platform/system/statusBarHeight';
import { drawListsEarly } from './drawListsEarly';

/** What must be there before any screen, and also where the process runs without one. */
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

/** Takes up the API origin that the last launch chose. Calls before that use the built-in one. */
export async function initAapiBaseUrl(): Promise<void> {
  const aapiBaseUrl = await AsyncStorageUtil().getAapiBaseUrl();
  setAapiBaseUrl(aapiBaseUrl);
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.AAPI_BASE_URL_EVENT,
      eventName: EVENT_TYPE.AAPI_BASE_URL_INITIALISED,
      params: { aapiBaseUrl },
    },
    ['Relic'],
  );
}

/** The console costs time and may show what is the user's alone. Events are the app's only log. */
function silenceConsole(): void {
  const nothing = () => undefined;
  Object.assign(console, { log: nothing, info: nothing, warn: nothing, error: nothing });
}

/** Starts the analytics services, after the first drawing. The app goes on without them. */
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
