import { resetLedgerBookmarks } from '@/money/history/ledgerBookmarks';
import { nativeModule } from '@/native/nativeModule';
import { deleteKeychainStoreHard } from '@/npci/storedCredentials';
import { Upswing } from '@/outside/partnerCards/Upswing';
import { ChatSupportManager } from '@/outside/supportChat/ChatSupportManager';
import { unawaited } from '@/platform/async';
import { isDevMode } from '@/platform/settings/buildSettings';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { sliceRecords } from '@/platform/storage/persistSlices';
import { isAndroid } from '@/platform/system/platform';
import { signedOutSession } from '@/session/session';
import { clearAnalyticsData } from './analyticsIdentity';

/**
 * What must not outlive the user's session on this phone, in the order in which it goes. Each step
 * may be done again: the app can be killed right after it.
 */
export const cleanUpSteps = {
  NOTIFICATIONS: () => nativeModule('LocalNotifications').cancelAll(),
  SESSION: forgetNativeSession,
  SECRETS: clearSecrets,
  VALUES: () => keyValueStore.clearAll(),
  SLICES: clearSlices,
  TABLES: async () => (await import('./clearTables')).clearTables(),
  BOOKMARKS: resetLedgerBookmarks,
  SERVICES: leaveServices,
} as const satisfies Record<string, () => unknown>;

export type CleanUpStep = keyof typeof cleanUpSteps;

export const allSteps = Object.keys(cleanUpSteps) as CleanUpStep[];

/** Android: a start would take this copy first. Builds without the native side have none. */
async function forgetNativeSession(): Promise<void> {
  if (isAndroid) {
    await nativeModule('AuthModule')
      .syncSession(signedOutSession)
      .catch(() => undefined);
  }
}

async function clearSecrets(): Promise<void> {
  if (!(await deleteKeychainStoreHard())) {
    throw new Error('Some secrets could not be deleted');
  }
}

/** How far the phone's contacts are known is not the user's. */
async function clearSlices(): Promise<void> {
  const { ContactSync: _, ...ofUser } = sliceRecords;
  await Promise.all(Object.values(ofUser).map((key) => keyValueStore.remove(key)));
}

/** Their own answers are not waited for. */
function leaveServices(): void {
  ChatSupportManager.resetUser();
  Upswing.logout();
  if (!isDevMode) {
    unawaited(clearAnalyticsData);
  }
}
