import type { Attributes } from '@/native/contracts/outsideServices';
import type { AppEntryRequestContext } from '@/network/wire/session';

/** What earlier starts have kept of the link that the app was installed by, as JSON texts. */
export interface StoredReferral {
  /** The server has been told of it. */
  synced: string | null;
  /** The server may not know of it. */
  desynced: string | null;
}

export const isKnown = ({ synced, desynced }: StoredReferral): boolean =>
  Boolean(synced) || Boolean(desynced);

type ReferralStep =
  | { type: 'NOTHING_LEFT'; text: string }
  | { type: 'SEND_AGAIN'; text: string }
  | { type: 'SEND_FIRST'; record: Attributes }
  | { type: 'NO_REFERRAL' };

/** What a start of the app does about the link, which the service is asked for only once. */
export function nextStep(
  { synced, desynced }: StoredReferral,
  given?: Attributes | null,
): ReferralStep {
  if (synced) {
    return { type: 'NOTHING_LEFT', text: synced };
  }
  if (desynced) {
    return { type: 'SEND_AGAIN', text: desynced };
  }
  return given && Object.keys(given).length > 0
    ? { type: 'SEND_FIRST', record: given }
    : { type: 'NO_REFERRAL' };
}

/** What the server is told: nothing of a link that nobody clicked. */
export function referralEntry(record: Attributes): AppEntryRequestContext | undefined {
  const link = record['~referring_link'];
  return record['+clicked_branch_link'] && typeof link === 'string' && link
    ? { appEntryRequestType: 'BRANCH_DEEPLINK_NO_LPA', entryRequestURL: link }
    : undefined;
}
