import { createTurns } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { tenDigitsOf } from '@/platform/text/numbers';
import { needUpcall } from '@/platform/upcalls/upcalls';
import type { ContactsModule, PhoneBookEntry, WhitelistMark } from './contracts/contacts';
import type { UserDefaultsModule } from './contracts/storage';
import { systemName } from './systemName';

/** What a phone brings for its contacts module. */
interface ContactSource {
  /** Everybody whom the app may see, in the order of the phone book; nothing without the permission. */
  readPhoneBook: () => Promise<readonly PhoneBookEntry[] | undefined>;
  /** The server's last list, which also names people who are no contacts yet. */
  readMarks: () => Promise<readonly WhitelistMark[] | undefined>;
  keepMarks: (marks: WhitelistMark[]) => Promise<void>;
  /** Runs after each copy. */
  whenCopied: () => Promise<void>;
}

const isIPhone = systemName === 'ios';

export const CONTACTS_PERMISSION = isIPhone
  ? 'ios.permission.CONTACTS'
  : 'android.permission.READ_CONTACTS';

/** The calls of the contacts module that are the same on every phone. */
export function contactCalls({
  readPhoneBook,
  readMarks,
  keepMarks,
  whenCopied,
}: ContactSource): Omit<ContactsModule, 'syncContacts' | 'startObservingContactChanges'> & {
  copy: () => Promise<boolean>;
} {
  async function listContacts() {
    const contacts = (await readPhoneBook()) ?? [];
    return contacts.map((contact, index) => ({ id: String(index + 1), ...contact }));
  }

  // An older reading of the phone book must not replace a newer one in the table.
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
     * Copies the phone book into the table, and answers whether that has changed the table. Whoever
     * asks before a waiting copy has begun shares it.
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
      await keepMarks(marks);
      await needUpcall('markContacts')(readMarks);
    },
  };
}

/** Leaves the note that the app waits for after it has asked for a copy. */
export function noteThatCopied(userDefaults: UserDefaultsModule): Promise<void> {
  const key = AsyncStorageKey.CONTACT_SYNCED;
  return isIPhone ? userDefaults.setBool(true, key) : keyValueStore.set(key, JSON.stringify(true));
}
