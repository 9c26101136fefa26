import { callService } from '@/platform/services/callService';
import { dispatch } from '@/platform/store/storeRef';
import { getSession } from './getSession';
import { isReadableSession } from './isReadableSession';
import { updateSession } from './updateSession';

/**
 * Puts a session in force that the server gave whole; one that can't be read changes nothing. The
 * data of another user goes first: the app may be killed between the two.
 */
export async function replaceSession(given: unknown): Promise<void> {
  if (!isReadableSession(given)) {
    return;
  }
  const inForce = getSession();
  const isSameUser = inForce?.isLoggedIn && inForce.accountId === given.accountId;
  if (given.isLoggedIn && !isSameUser) {
    await callService('prepareForUser', given.accountId);
  }
  await dispatch(updateSession(given));
}
