import { limitWait } from '@/platform/async/limitWait';
import { secureStore } from '@/platform/storage/secureStore';
import { getSession } from '@/session/getSession';
import {
  finishCleanup,
  forgetSavedData,
  logoutRoutineCleanup,
  spareNewUser,
} from './logoutRoutineCleanup';

/** Holds the account that the data on this phone belongs to. */
const OWNER_SERVICE = 'appDataOwner';

/**
 * Makes sure that who signs in finds nothing of another user. The server may have ended that user's
 * session, which keeps their data: most come back.
 */
export async function prepareForUser(accountId: string | undefined): Promise<void> {
  const owner = await findOwner();
  if (!owner) {
    await forgetSavedData();
  } else if (owner === accountId) {
    await finishCleanup();
  } else {
    await logoutRoutineCleanup();
  }
  await spareNewUser();
  if (accountId) {
    // Without an owner the next login forgets the data.
    await limitWait(secureStore.set(OWNER_SERVICE, OWNER_SERVICE, accountId)).catch(
      () => undefined,
    );
  }
}

async function findOwner(): Promise<string | undefined> {
  const inForce = getSession();
  if (inForce?.isLoggedIn && inForce.accountId) {
    return inForce.accountId;
  }
  try {
    return (await limitWait(secureStore.get(OWNER_SERVICE)))?.secret;
  } catch {
    return 'UNREADABLE';
  }
}
