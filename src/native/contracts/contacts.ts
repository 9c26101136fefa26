/**
 * The phone's contacts. Only this module writes the table `contact`. The table has one row for each
 * number, and a row keeps its id. `sanitizedNumber` contains the ten digits of an Indian mobile
 * number, or null for other numbers. `status` tells whether a contact is still in the phone book.
 * Each copy and each list of marks is a single write. The table belongs to the phone, so it stays
 * when the user signs out.
 *
 * Without the contacts permission, the module finds and copies no contacts, but it still marks
 * rows. The app asks for the permission. This module never does.
 */
export interface ContactsModule {
  /** Returns a JSON list of `DeviceContact`. `syncEnabled` tells whether the app uses the table. */
  fetchUserContacts: (syncEnabled: boolean) => Promise<string>;
  /** Returns the same list. Contacts with a payment in the ledger also have the last one. */
  fetchUserContactsWithLastTxn: (syncEnabled: boolean) => Promise<string>;
  /**
   * Marks the rows of these numbers, and removes all other marks. If a number is only copied later,
   * it is marked then.
   */
  updateContacts: (marks: WhitelistMark[]) => Promise<void>;
  /**
   * Starts to copy the phone book into the table. When that is done, the flag "CONTACT_SYNCED" is
   * set in the key-value store or, on iOS, in the user defaults.
   */
  syncContacts: () => Promise<void>;
  /** From then on, the module also copies each change of the phone book by itself. */
  startObservingContactChanges: () => Promise<void>;
}

/** Raised with `true` when the phone book changes while it is observed. */
export const CONTACTS_EVENT = 'contactsDidUpdate';

/** One number of a contact. A contact with several numbers has several entries. */
export interface PhoneBookEntry {
  name: string;
  /** The number as the user has written it. */
  number: string;
  /** The address of the photo. On iOS, it may also be a JPEG as Base64 text. */
  photoUri?: string;
}

/** A contact who can be invited. */
export interface WhitelistMark {
  sanitizedNumber: string;
  isWhitelisted: true;
  metadata?: { kvUserId: string };
}
