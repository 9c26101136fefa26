import { nativeAnalyticsManager } from '@/platform/analytics/nativeAnalyticsManager';
import { fetchVurorovInitOptions } from '@/platform/remoteConfig/getters';
import { isDevMode, VUROROV_TOKEN } from '@/platform/settings/buildSettings';

/** Starts the product analytics, after the first drawing. The app goes on without it. */
export async function startAnalytics(): Promise<void> {
  if (isDevMode) {
    return;
  }
  try {
    await nativeAnalyticsManager.init(
      { token: VUROROV_TOKEN, env: 'PRODUCTION' },
      { ...fetchVurorovInitOptions() },
    );
  } catch (error) {
    console.log('Failed to init Vurorov:', error);
  }
}
