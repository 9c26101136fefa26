import { addContactsChangeListener, Contact, ContactField, ContactsSortOrder } from 'expo-contacts';
import { check } from 'react-native-permissions';
import { limitWait, unawaited } from '@/platform/async';
import { parseOr } from '@/platform/json';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { tenDigitsOf } from '@/platform/text/numbers';
import { contactCalls, CONTACTS_PERMISSION, setCopiedFlag } from '../contactCalls';
import type { ContactsModule, PhoneBookEntry, WhitelistMark } from '../contracts/contacts';
import { createSignal } from '../signal';
import { systemName } from '../systemName';
import { userDefaultsModule } from './userDefaults';

/** Milliseconds. Reading needs a limit, because later copies wait for it. */
const LONGEST_READING = 25_000;

/**
 * Milliseconds. The phone reports a single change several times, and very many while it syncs an
 * account.
 */
const PAUSE_BEFORE_COPY = 2_000;

const { copy, ...calls } = contactCalls({
  readPhoneBook,
  readMarks: async () => {
    const text = await keyValueStore.get(AsyncStorageKey.CONTACT_MARKS);
    return parseOr<WhitelistMark[] | undefined>(text, undefined);
  },
  storeMarks: (marks) => keyValueStore.set(AsyncStorageKey.CONTACT_MARKS, JSON.stringify(marks)),
  whenCopied: () => setCopiedFlag(userDefaultsModule),
});

export const contactsModule: ContactsModule = {
  ...calls,
  syncContacts: async () => {
    await copy();
  },
  startObservingContactChanges: async () => {
    isObserved = true;
    if (await mayRead()) {
      observe();
    }
  },
};

const changes = createSignal<boolean>();

export function listenToContacts(_event: string, listener: (payload: unknown) => void) {
  return changes.listen(listener);
}

/**
 * Has to be checked before contacts are read, because the system might otherwise ask for the
 * permission. The app does that itself.
 */
async function mayRead(): Promise<boolean> {
  return ['granted', 'limited'].includes(await check(CONTACTS_PERMISSION));
}

async function readPhoneBook(): Promise<PhoneBookEntry[] | undefined> {
  if (!(await mayRead())) {
    return undefined;
  }
  observe();
  const { FULL_NAME, COMPANY, PHONES, THUMBNAIL } = ContactField;
  // Without a sort order, iOS returns the contacts in the order of the phone book. All contacts are
  // read at once, because pages would be slow: for each page, the library names every contact of
  // the page in a query on Android, and starts from the first contact on iOS.
  const contacts = await limitWait(
    Contact.getAllDetails(
      [FULL_NAME, COMPANY, PHONES, THUMBNAIL],
      systemName === 'ios' ? {} : { sortOrder: ContactsSortOrder.GivenName },
    ),
    LONGEST_READING,
  );
  return contacts.flatMap(({ fullName, company, phones, thumbnail }) =>
    differentNumbers(phones ?? []).map((number) => ({
      name: fullName || company || number,
      number,
      photoUri: thumbnail ?? undefined,
    })),
  );
}

/**
 * Removes repeated numbers of a contact. Other apps add their own accounts to contacts, which often
 * contain the same number in another form.
 */
function differentNumbers(phones: readonly { number?: string | null }[]): string[] {
  const numbers = new Map<string, string>();
  for (const { number } of phones) {
    const key = tenDigitsOf(number) ?? number;
    if (number && key && !numbers.has(key)) {
      numbers.set(key, number);
    }
  }
  return [...numbers.values()];
}

let isObserved = false;
let isListening = false;
let nextCopy: ReturnType<typeof setTimeout> | undefined;

/**
 * Starts to observe contacts. That needs the permission, which the user may only grant while the
 * app is running.
 */
function observe(): void {
  if (isObserved && !isListening) {
    addContactsChangeListener(() => {
      nextCopy ??= setTimeout(() => {
        nextCopy = undefined;
        unawaited(copyChange);
      }, PAUSE_BEFORE_COPY);
    });
    isListening = true;
  }
}

/**
 * Reports a change only if the table has changed, because the phone also reports changes of other
 * fields.
 */
async function copyChange(): Promise<void> {
  if (await copy()) {
    changes.send(true);
  }
}
