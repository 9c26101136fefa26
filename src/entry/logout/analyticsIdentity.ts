import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { nativeAnalyticsManager, setNRUserId } from '@/platform/analytics/analyticsServices';
import { logoutMoEngage, setUniqueUserId } from '@/platform/analytics/engagement';
import { createTurns, limitWait, unawaited } from '@/platform/async';

/**
 * Runs the changes below one after another. Otherwise, the clean-up after one user could remove the
 * id of the next user, who has just signed in.
 */
const inTurn = createTurns();

/** Sets the id and the properties of the user for all further reports. */
export function setInitialProperties(userId: string, properties: Attributes): Promise<void> {
  return inTurn(async () => {
    const named = nativeAnalyticsManager.setInitialProperties(userId, properties);
    await limitWait(named).catch(() => undefined);
    setUniqueUserId(userId);
  });
}

/** Makes all further reports anonymous. */
export function clearAnalyticsData(): Promise<void> {
  setNRUserId('');
  unawaited(() => nativeModule('FirebaseCrashlytics').setUserId(''));
  return inTurn(async () => {
    unawaited(() => nativeModule('FirebaseAnalytics').setUserId(''));
    await limitWait(nativeAnalyticsManager.clear(true)).catch(() => undefined);
    logoutMoEngage();
  });
}
