import { currentState } from '@/platform/storeRef';

/** Brings older payments of who is signed in into the ledger: this many of them, or all. */
export async function bringOlderPayments(count: number | 'all'): Promise<void> {
  // Read before anything is waited for: the user may leave at any moment.
  const asked = currentState()?.Auth;
  if (asked?.SESSION?.isLoggedIn) {
    const hasUserLeft = () => currentState()?.Auth.departures !== asked.departures;
    const { fetchAllOlderPayments, fetchOlderPayments } = await import('./storedLedger');
    await (count === 'all'
      ? fetchAllOlderPayments(hasUserLeft)
      : fetchOlderPayments(count, hasUserLeft));
  }
}
