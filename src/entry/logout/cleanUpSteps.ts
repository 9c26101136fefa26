import { resetLedgerBookmarks } from '@/money/history/sync/ledgerBookmarks';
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
 * These steps delete everything on this phone that must not outlive the user's session. They run in
 * this order. Each step must be able to run twice, because the app may be killed right after it.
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

/**
 * On Android, native code has a copy of the session, and a start of the app reads this copy first.
 * Builds without the native code have no copy.
 */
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

/**
 * Deletes the stored slices, except for the state of the contact sync, which belongs to the phone.
 */
async function clearSlices(): Promise<void> {
  const { ContactSync: _, ...ofUser } = sliceRecords;
  await Promise.all(Object.values(ofUser).map((key) => keyValueStore.remove(key)));
}

/** Signs the user out of the outside services, without waiting for their answers. */
function leaveServices(): void {
  ChatSupportManager.resetUser();
  Upswing.logout();
  if (!isDevMode) {
    unawaited(clearAnalyticsData);
  }
}
