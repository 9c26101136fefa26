import { CONTACTS_EVENT, type WhitelistMark } from '@/native/contracts/contacts';
import { systemName } from '@/native/systemName';
import { unawaited } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { tenDigitsOf } from '@/platform/text/numbers';
import type { PhoneBookEntry } from '../contacts/phoneBook';
import { defineModule } from '../defineModule';
import { permissions } from './permissions';
import { userDefaultsModule } from './storage';

/** How the phone book gets into the app's table. One that ends unnoticed never says that it is done. */
type Copying = 'atOnce' | 'slow' | 'unnoticed' | 'fails';

const SLOW_COPY = 5000;

const isIPhone = systemName === 'ios';
const PERMISSION = isIPhone ? 'ios.permission.CONTACTS' : 'android.permission.READ_CONTACTS';

/** An iPhone gives the bytes of a photo, other phones an address that shows it. */
const withAddressOfPhoto = ({ photoUri, ...contact }: PhoneBookEntry): PhoneBookEntry =>
  photoUri
    ? { ...contact, photoUri: isIPhone ? photoUri : `data:image/jpeg;base64,${photoUri}` }
    : contact;

/** As many contacts the person shares who doesn't share them all. */
const LIMITED_GRANT = 5;

export const contactsModule = defineModule('ContactsModule', {
  kept: {
    /** How many entries the phone book has beside those that were added by hand. */
    size: 30,
    added: [] as PhoneBookEntry[],
    copying: 'atOnce' as Copying,
    /** The server's last list. It also names people who are no contacts yet. */
    marks: [] as WhitelistMark[],
  },
  run: {
    isObserved: false,
    /** A slow copy that hasn't ended. */
    copy: undefined as ReturnType<typeof setTimeout> | undefined,
  },
  calls: (module) => {
    /** Nothing without the permission. */
    async function readContacts(): Promise<PhoneBookEntry[] | undefined> {
      const grant = await permissions.calls.check(PERMISSION);
      if (grant !== 'granted' && grant !== 'limited') {
        return undefined;
      }
      const { phoneBook } = await import('../contacts/phoneBook');
      const { size, added } = module.state;
      const contacts = [...phoneBook(size), ...added].map(withAddressOfPhoto);
      return grant === 'limited' ? contacts.slice(0, LIMITED_GRANT) : contacts;
    }

    async function listContacts() {
      const contacts = (await readContacts()) ?? [];
      return contacts.map((contact, index) => ({ id: String(index + 1), ...contact }));
    }

    async function copy(): Promise<void> {
      const contacts = await readContacts();
      if (!contacts) {
        return;
      }
      const { copyContacts } = await import('../contacts/contactTable');
      await copyContacts(contacts, () => module.state.marks);
      if (module.state.copying !== 'unnoticed') {
        await tellThatCopied();
      }
    }

    function copyLater(): void {
      const end = () => {
        module.change({ copy: undefined });
        unawaited(copy);
      };
      module.change({ copy: module.state.copy ?? setTimeout(end, SLOW_COPY) });
    }

    return {
      fetchUserContacts: async () => JSON.stringify(await listContacts()),
      fetchUserContactsWithLastTxn: async () => {
        const { readLastPayments } = await import('../contacts/contactTable');
        const [contacts, payments] = await Promise.all([listContacts(), readLastPayments()]);
        return JSON.stringify(
          contacts.map((contact) => ({
            ...contact,
            latestTransaction: payments.get(tenDigitsOf(contact.number) ?? ''),
          })),
        );
      },
      updateContacts: async (marks) => {
        module.change({ marks });
        const { markContacts } = await import('../contacts/contactTable');
        await markContacts(() => module.state.marks);
      },
      syncContacts: async () => {
        switch (module.state.copying) {
          case 'fails':
            throw new Error('The phone book could not be copied');
          case 'slow':
            return copyLater();
          default:
            return copy();
        }
      },
      startObservingContactChanges: async () => module.change({ isObserved: true }),
    };
  },
});

contactsModule.whenChanged(({ state, before }) => {
  if (state.copy !== before.copy) {
    // It ends with the run of the app that began it.
    clearTimeout(before.copy);
  }
  if (state.isObserved && (state.size !== before.size || state.added !== before.added)) {
    contactsModule.raise(CONTACTS_EVENT, true);
    unawaited(contactsModule.calls.syncContacts);
  }
});

function tellThatCopied(): Promise<void> {
  const key = AsyncStorageKey.CONTACT_SYNCED;
  return isIPhone
    ? userDefaultsModule.calls.setBool(true, key)
    : keyValueStore.set(key, JSON.stringify(true));
}
