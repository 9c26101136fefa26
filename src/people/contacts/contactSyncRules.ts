import type { ContactRow } from './contactRows';

/** The state of the search for contacts who can be invited. */
export interface ContactSync {
  /** Whether the app is waiting for the phone to copy its contacts. */
  isPolling: boolean;
  /** The step of the running fetch. It asks the server if the table is outdated or has nobody. */
  step: 'IDLE' | 'CHOOSING' | 'READING' | 'CALLING';
  whitelistedContacts: readonly ContactRow[];
  /** Whether a list was ever lost because the phone's contacts couldn't be read. */
  hasFailed: boolean;
  syncError?: unknown;
}

export type ContactSyncEvent =
  | { type: 'POLL_STARTED' | 'POLL_STOPPED' | 'FETCH_STARTED' }
  | { type: 'CHOSEN'; reason?: ReasonToCall }
  | { type: 'READ'; contacts: readonly ContactRow[]; error?: unknown }
  /** Without `contacts`, the last list stays. */
  | { type: 'ANSWERED'; contacts?: readonly ContactRow[] }
  | { type: 'FAILED'; error: unknown }
  /** The server wasn't asked, or it was asked for a user who has signed out since. */
  | { type: 'DROPPED' };

/** A sync that starts by itself is polling from its first render. */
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

/** The names are those of the analytics events that report them. */
export type ReasonToCall = 'API_POST_TTL' | 'API_POST_TTL_FORCE_SYNC';

/** Returns why the server must be asked for the list, or undefined if the table can be used. */
export function reasonToCall(known: {
  /** The phone book has changed since the last fetch. */
  isForced: boolean;
  /** When the server last sent the list, or 0 if it never did. */
  fetchedAt: number;
  time: number;
  cacheTtl: number;
}): ReasonToCall | undefined {
  if (known.isForced) {
    return 'API_POST_TTL_FORCE_SYNC';
  }
  return known.time - known.fetchedAt > known.cacheTtl ? 'API_POST_TTL' : undefined;
}

/** Sorts contacts by name, and lists a number only once if the phone book has it twice. */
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
