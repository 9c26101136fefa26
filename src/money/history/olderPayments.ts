import { currentState } from '@/platform/storeRef';

/** Fetches older payments of the signed-in user into the ledger: this many of them, or all. */
export async function bringOlderPayments(count: number | 'all'): Promise<void> {
  // The state is read before the first `await`, because the user may sign out at any moment.
  const auth = currentState()?.Auth;
  if (auth?.SESSION?.isLoggedIn) {
    const hasUserLeft = () => currentState()?.Auth.departures !== auth.departures;
    const { fetchAllOlderPayments, fetchOlderPayments } = await import('./storedLedger');
    await (count === 'all'
      ? fetchAllOlderPayments(hasUserLeft)
      : fetchOlderPayments(count, hasUserLeft));
  }
}
