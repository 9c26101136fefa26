import type { ContactRow } from './contactRows';

/** How far the search for contacts who can be invited has come. */
export interface ContactSync {
  /** Waits until the phone has copied its contacts. */
  isPolling: boolean;
  /** What a fetch is at: it chooses between table and server, and asks the server last. */
  step: 'IDLE' | 'CHOOSING' | 'READING' | 'CALLING';
  whitelistedContacts: readonly ContactRow[];
  /** The phone has failed at some time, in a way that cost a list. */
  hasFailed: boolean;
  syncError?: unknown;
}

export type ContactSyncEvent =
  | { type: 'POLL_STARTED' | 'POLL_STOPPED' | 'FETCH_STARTED' }
  | { type: 'CHOSEN'; reason?: ReasonToCall }
  | { type: 'READ'; contacts: readonly ContactRow[]; error?: unknown }
  /** Without contacts the last list stays. */
  | { type: 'ANSWERED'; contacts?: readonly ContactRow[] }
  | { type: 'FAILED'; error: unknown }
  /** The server wasn't asked, or for a user who has left. */
  | { type: 'DROPPED' };

/** One that starts by itself is at work from its first drawing. */
export const beginContactSync = (isPolling: boolean): ContactSync => ({
  isPolling,
  step: 'IDLE',
  whitelistedContacts: [],
  hasFailed: false,
});

export function contactSyncReducer(sync: ContactSync, event: ContactSyncEvent): ContactSync {
  switch (event.type) {
    case 'POLL_STARTED':
      return { ...sync, isPolling: true };
    case 'POLL_STOPPED':
      return { ...sync, isPolling: false };
    case 'FETCH_STARTED':
      return sync.step === 'IDLE' ? { ...sync, step: 'CHOOSING' } : sync;
    case 'CHOSEN':
      return { ...sync, step: event.reason ? 'CALLING' : 'READING' };
    case 'READ':
      return event.contacts.length > 0
        ? { ...sync, step: 'IDLE', whitelistedContacts: event.contacts }
        : { ...sync, step: 'CALLING', syncError: event.error ?? sync.syncError };
    case 'ANSWERED':
      return {
        ...sync,
        step: 'IDLE',
        whitelistedContacts: event.contacts ?? sync.whitelistedContacts,
      };
    case 'FAILED':
      return { ...sync, step: 'IDLE', hasFailed: true, syncError: event.error };
    case 'DROPPED':
      return { ...sync, step: 'IDLE' };
  }
}

/** Named like the events that tell of them. */
export type ReasonToCall = 'API_POST_TTL' | 'API_POST_TTL_FORCE_SYNC';

/** Why the server must be asked for the list; without a reason the table has it. */
export function reasonToCall(known: {
  /** The phone book has changed since. */
  isForced: boolean;
  /** When the server last gave the list; 0 for never. */
  fetchedAt: number;
  time: number;
  cacheTtl: number;
}): ReasonToCall | undefined {
  if (known.isForced) {
    return 'API_POST_TTL_FORCE_SYNC';
  }
  return known.time - known.fetchedAt > known.cacheTtl ? 'API_POST_TTL' : undefined;
}

/** Sorted by name. Somebody whom the phone book holds twice is listed once. */
export function toInvitable(contacts: readonly ContactRow[]): ContactRow[] {
  const byNumber = new Map<string | null, ContactRow>();
  for (const contact of contacts) {
    if (!byNumber.has(contact.sanitizedNumber)) {
      byNumber.set(contact.sanitizedNumber, contact);
    }
  }
  return [...byNumber.values()].sort((one, other) =>
    one.displayName.localeCompare(other.displayName),
  );
}
