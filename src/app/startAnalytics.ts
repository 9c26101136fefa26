import { reportStartTimes } from '@/launch/reportStartTimes';
import { nativeAnalyticsManager } from '@/platform/analytics/nativeAnalyticsManager';
import { unawaited } from '@/platform/async/unawaited';
import { now } from '@/platform/chance/chance';
import { fetchVurorovInitOptions } from '@/platform/remoteConfig/getters';
import { startService } from '@/platform/services/startService';
import { isDevMode, VUROROV_TOKEN } from '@/platform/settings/buildSettings';
import { statusBarHeight } from '@/platform/system/statusBarHeight';

/** Starts the analytics services, after the first drawing. The app goes on without them. */
export function startAnalytics(): void {
  const startedAt = now();
  if (isDevMode) {
    return;
  }
  void initAnalyticsManager();
  startService('initializeMoEngage');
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
