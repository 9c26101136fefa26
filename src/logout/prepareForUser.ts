import { finishCleanup, logoutRoutineCleanup } from './logoutRoutineCleanup';

import { secureStore } from '@/platform/storage/secureStore';

/** Holds the account that the data on this phone belongs to. */
const OWNER_SERVICE = 'appDataOwner';

/**
 * Makes sure that who signs in finds nothing of another user. The server may have ended that user's
 * session, which keeps their data: most come back.
 */
export async function prepareForUser(accountId: string | undefined): Promise<void> {
  const owner = await secureStore.get(OWNER_SERVICE).catch(() => undefined);
  if (owner && accountId && owner.secret !== accountId) {
    await logoutRoutineCleanup();
  }
  await finishCleanup();
  if (accountId && owner?.secret !== accountId) {
    await secureStore.set(OWNER_SERVICE, OWNER_SERVICE, accountId).catch(() => undefined);
  }
}
