/**
 * The phone's contacts. The module is the only writer of the table `contact`: one row for each number,
 * whose id it keeps. `sanitizedNumber` holds the ten digits of an Indian mobile number, else null;
 * `status` tells active rows from those that are gone from the phone book. Each copy and each list of
 * marks is one write. The table is the phone's: it stays when the user signs out.
 *
 * Without the contacts permission the module finds no contacts and copies none, but it still marks. It
 * never asks for the permission: the app does.
 */
export interface ContactsModule {
  /** JSON text of a list of `DeviceContact`. `syncEnabled`: the app keeps the table in step. */
  fetchUserContacts: (syncEnabled: boolean) => Promise<string>;
  /** The same, each with its last payment where the ledger holds one. */
  fetchUserContactsWithLastTxn: (syncEnabled: boolean) => Promise<string>;
  /**
   * Marks the rows of these numbers, and no others. A mark for a number that isn't copied yet is set
   * when it is.
   */
  updateContacts: (marks: WhitelistMark[]) => Promise<void>;
  /**
   * Begins to copy the phone book into the table; "CONTACT_SYNCED" is true when that is done: in the
   * key-value store, on iOS in the user defaults.
   */
  syncContacts: () => Promise<void>;
  /** From then on the module also copies each change by itself. */
  startObservingContactChanges: () => Promise<void>;
}

/** Raised with `true` when the phone book has changed, once it is observed. */
export const CONTACTS_EVENT = 'contactsDidUpdate';

/** One number of a contact; somebody with several numbers has as many entries. */
export interface PhoneBookEntry {
  name: string;
  /** As the person wrote it. */
  number: string;
  /** An address that shows the photo. On iOS it may also be the bytes of a JPEG as Base64 text. */
  photoUri?: string;
}

/** A contact who can be invited. */
export interface WhitelistMark {
  sanitizedNumber: string;
  isWhitelisted: true;
  metadata?: { kvUserId: string };
}
