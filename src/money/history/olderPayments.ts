import { getSession, watchForReset } from '@/session/session';

/** Fetches older payments of the signed-in user into the ledger: this many of them, or all. */
export async function bringOlderPayments(count: number | 'all'): Promise<void> {
  // The state is read before the first `await`, because the user may sign out at any moment.
  if (getSession()?.isLoggedIn) {
    const hasUserLeft = watchForReset();
    const { fetchAllOlderPayments, fetchOlderPayments } = await import('./storedLedger');
    await (count === 'all'
      ? fetchAllOlderPayments(hasUserLeft)
      : fetchOlderPayments(count, hasUserLeft));
  }
}
