import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { nativeAnalyticsManager, setNRUserId } from '@/platform/analytics/analyticsServices';
import { logoutMoEngage, setUniqueUserId } from '@/platform/analytics/engagement';
import { createTurns, limitWait, unawaited } from '@/platform/async';

/** Who signs in at once must not lose their name to the clean-up after the last user. */
const inTurn = createTurns();

/** Reports go under the user's name from now on. */
export function setInitialProperties(userId: string, properties: Attributes): Promise<void> {
  return inTurn(async () => {
    const named = nativeAnalyticsManager.setInitialProperties(userId, properties);
    await limitWait(named).catch(() => undefined);
    setUniqueUserId(userId);
  });
}

/** Reports go under nobody's name from now on. */
export function clearAnalyticsData(): Promise<void> {
  setNRUserId('');
  unawaited(() => nativeModule('FirebaseCrashlytics').setUserId(''));
  return inTurn(async () => {
    unawaited(() => nativeModule('FirebaseAnalytics').setUserId(''));
    await limitWait(nativeAnalyticsManager.clear(true)).catch(() => undefined);
    logoutMoEngage();
  });
}
