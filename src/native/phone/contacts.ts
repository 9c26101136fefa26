import { addContactsChangeListener, Contact, ContactField, ContactsSortOrder } from 'expo-contacts';
import { check } from 'react-native-permissions';
import { limitWait, unawaited } from '@/platform/async';
import { parseOr } from '@/platform/json';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { tenDigitsOf } from '@/platform/text/numbers';
import { contactCalls, CONTACTS_PERMISSION, noteThatCopied } from '../contactCalls';
import type { ContactsModule, PhoneBookEntry, WhitelistMark } from '../contracts/contacts';
import { createSignal } from '../signal';
import { systemName } from '../systemName';
import { userDefaultsModule } from './userDefaults';

/** Later copies wait for it. */
const LONGEST_READING = 25_000;

/** The phone tells of one change several times, and of very many while it fetches an account. */
const PAUSE_BEFORE_COPY = 2_000;

const { copy, ...calls } = contactCalls({
  readPhoneBook,
  readMarks: async () => {
    const text = await keyValueStore.get(AsyncStorageKey.CONTACT_MARKS);
    return parseOr<WhitelistMark[] | undefined>(text, undefined);
  },
  keepMarks: (marks) => keyValueStore.set(AsyncStorageKey.CONTACT_MARKS, JSON.stringify(marks)),
  whenCopied: () => noteThatCopied(userDefaultsModule),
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

/** The app asks for the permission by itself: nothing may be read before, or the system might ask too. */
async function mayRead(): Promise<boolean> {
  return ['granted', 'limited'].includes(await check(CONTACTS_PERMISSION));
}

async function readPhoneBook(): Promise<PhoneBookEntry[] | undefined> {
  if (!(await mayRead())) {
    return undefined;
  }
  observe();
  const { FULL_NAME, COMPANY, PHONES, THUMBNAIL } = ContactField;
  // An iPhone's contacts come in the order of its phone book. All are read at once: to read a page, the
  // library names each of its contacts in a query on Android, and begins anew on iOS.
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

/** Apps that add an account of theirs to a contact repeat the number there, written in another way. */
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

/** Not before the app has the permission, which it may get while it runs. */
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

/** The phone also tells of changes that leave names, numbers and photos as they are. */
async function copyChange(): Promise<void> {
  if (await copy()) {
    changes.send(true);
  }
}
