import { createTurns } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { tenDigitsOf } from '@/platform/text/numbers';
import { needUpcall } from '@/platform/upcalls/upcalls';
import type { ContactsModule, PhoneBookEntry, WhitelistMark } from './contracts/contacts';
import type { UserDefaultsModule } from './contracts/storage';
import { systemName } from './systemName';

/** The functions that a phone has to provide for its contacts module. */
interface ContactSource {
  /**
   * Returns the contacts that the app may see, in the order of the phone book, or `undefined`
   * without the permission.
   */
  readPhoneBook: () => Promise<readonly PhoneBookEntry[] | undefined>;
  /** Reads the server's last list of people who can be invited, who may not be contacts yet. */
  readMarks: () => Promise<readonly WhitelistMark[] | undefined>;
  storeMarks: (marks: WhitelistMark[]) => Promise<void>;
  /** Runs after each copy. */
  whenCopied: () => Promise<void>;
}

const isIPhone = systemName === 'ios';

export const CONTACTS_PERMISSION = isIPhone
  ? 'ios.permission.CONTACTS'
  : 'android.permission.READ_CONTACTS';

/** Creates the calls of the contacts module that real phones and the simulated one share. */
export function contactCalls({
  readPhoneBook,
  readMarks,
  storeMarks,
  whenCopied,
}: ContactSource): Omit<ContactsModule, 'syncContacts' | 'startObservingContactChanges'> & {
  copy: () => Promise<boolean>;
} {
  async function listContacts() {
    const contacts = (await readPhoneBook()) ?? [];
    return contacts.map((contact, index) => ({ id: String(index + 1), ...contact }));
  }

  // Copies run one after another, so that an older state of the phone book can't replace a newer
  // one.
  const inTurn = createTurns();
  let nextCopy: Promise<boolean> | undefined;

  async function copyNow(): Promise<boolean> {
    nextCopy = undefined;
    const contacts = await readPhoneBook();
    if (!contacts) {
      return false;
    }
    const hasChanged = await needUpcall('copyContacts')(contacts, readMarks);
    await whenCopied();
    return hasChanged;
  }

  return {
    /**
     * Copies the phone book into the table, and returns whether that has changed the table. If a
     * copy is already waiting for its turn, this returns its result and doesn't start another one.
     */
    copy: () => (nextCopy ??= inTurn(copyNow)),
    fetchUserContacts: async () => JSON.stringify(await listContacts()),
    fetchUserContactsWithLastTxn: async () => {
      const [contacts, payments] = await Promise.all([
        listContacts(),
        needUpcall('readLastPayments')(),
      ]);
      return JSON.stringify(
        contacts.map((contact) => ({
          ...contact,
          latestTransaction: payments.get(tenDigitsOf(contact.number) ?? ''),
        })),
      );
    },
    updateContacts: async (marks) => {
      await storeMarks(marks);
      await needUpcall('markContacts')(readMarks);
    },
  };
}

/** Sets the flag that the app waits for after it has asked for a copy. */
export function setCopiedFlag(userDefaults: UserDefaultsModule): Promise<void> {
  const key = AsyncStorageKey.CONTACT_SYNCED;
  return isIPhone ? userDefaults.setBool(true, key) : keyValueStore.set(key, JSON.stringify(true));
}
