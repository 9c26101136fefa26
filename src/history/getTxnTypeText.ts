/*
 * Gives the verb for a transaction's status, worded by whether the payment is incoming or
 * outgoing.
 */
import { txnStatus } from '@/db/txnStatus';
import { ownEntry } from '@/platform/json/ownEntry';

const texts: Readonly<Record<string, { incoming: string; outgoing: string }>> = {
  [txnStatus.success]: { incoming: 'Received', outgoing: 'Sent' },
  [txnStatus.declined]: { incoming: 'Declined', outgoing: 'You declined' },
  [txnStatus.expired]: { incoming: 'Request Expired', outgoing: 'Request Expired' },
  [txnStatus.pending]: { incoming: 'Pending', outgoing: 'Requested' },
  [txnStatus.failed]: { incoming: 'Declined', outgoing: 'Failed' },
};

/** The verb of a short transaction line. Any other status reads as a failure. */
export function getTxnTypeText(status: string | null | undefined, isIncoming: boolean): string {
  // A missing status is looked up as an empty string. The fallback ignores direction: an unknown
  // incoming status gives "Failed", while a known failed one gives "Declined".
  return ownEntry(texts, status ?? '')?.[isIncoming ? 'incoming' : 'outgoing'] ?? 'Failed';
}
