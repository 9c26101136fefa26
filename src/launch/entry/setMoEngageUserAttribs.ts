/*
 * Passes on the account id, names and phone number of the session, without the empty ones, and
 * starts no service when none is left.
 */
import type { Session } from '@/network/wire/Session';
import { startService } from '@/platform/services/startService';

/** Tells the engagement service whose phone this is. */
export function setMoEngageUserAttribs(session: Session): void {
  const { accountId, firstName, lastName, mobileNumber: mobile } = session;
  const known = Object.entries({ accountId, firstName, lastName, mobile }).filter(
    ([, value]) => value,
  );
  if (known.length > 0) {
    startService('setUserAttributes', Object.fromEntries(known));
  }
}
