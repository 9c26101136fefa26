import { contactCalls, CONTACTS_PERMISSION, setCopiedFlag } from '@/native/contactCalls';
import {
  CONTACTS_EVENT,
  type PhoneBookEntry,
  type WhitelistMark,
} from '@/native/contracts/contacts';
import { systemName } from '@/native/systemName';
import { unawaited } from '@/platform/async';
import { defineModule } from '../defineModule';
import { permissions } from './permissions';
import { userDefaultsModule } from './storage';

/**
 * How the phone copies its contacts to the app's table. "unnoticed" means that the flag for the end
 * of the copy is never set.
 */
type Copying = 'atOnce' | 'slow' | 'unnoticed' | 'fails';

/** Milliseconds. */
const SLOW_COPY = 5000;

const isIPhone = systemName === 'ios';

/** On iOS, a photo is passed as Base64 text, and on Android as an address. */
const withAddressOfPhoto = ({ photoUri, ...contact }: PhoneBookEntry): PhoneBookEntry =>
  photoUri
    ? { ...contact, photoUri: isIPhone ? photoUri : `data:image/jpeg;base64,${photoUri}` }
    : contact;

/** The number of contacts that a user with limited access shares. */
const LIMITED_GRANT = 5;

export const contactsModule = defineModule('ContactsModule', {
  kept: {
    /** The number of entries in the phone book, without those that were added by hand. */
    size: 30,
    added: [] as PhoneBookEntry[],
    copying: 'atOnce' as Copying,
    /**
     * The server's last list of people who can be invited. Some of them may not be contacts yet.
     */
    marks: [] as WhitelistMark[],
  },
  run: {
    isObserved: false,
    /** The timer of a slow copy. */
    copy: undefined as ReturnType<typeof setTimeout> | undefined,
  },
  calls: (module) => {
    const { copy, ...calls } = contactCalls({
      readPhoneBook: async () => {
        const grant = await permissions.calls.check(CONTACTS_PERMISSION);
        if (grant !== 'granted' && grant !== 'limited') {
          return undefined;
        }
        const { phoneBook } = await import('../contacts/phoneBook');
        const { size, added } = module.state;
        const contacts = [...phoneBook(size), ...added].map(withAddressOfPhoto);
        return grant === 'limited' ? contacts.slice(0, LIMITED_GRANT) : contacts;
      },
      readMarks: async () => module.state.marks,
      storeMarks: async (marks) => module.change({ marks }),
      whenCopied: async () => {
        if (module.state.copying !== 'unnoticed') {
          await setCopiedFlag(userDefaultsModule.calls);
        }
      },
    });

    function copyLater(): void {
      const end = () => {
        module.change({ copy: undefined });
        unawaited(copy);
      };
      module.change({ copy: module.state.copy ?? setTimeout(end, SLOW_COPY) });
    }

    return {
      ...calls,
      syncContacts: async () => {
        switch (module.state.copying) {
          case 'fails':
            throw new Error('The phone book could not be copied');
          case 'slow':
            copyLater();
            break;
          default:
            await copy();
        }
      },
      startObservingContactChanges: async () => module.change({ isObserved: true }),
    };
  },
});

contactsModule.whenChanged(({ state, before }) => {
  if (state.copy !== before.copy) {
    // A restart of the app also ends its copy.
    clearTimeout(before.copy);
  }
  if (state.isObserved && (state.size !== before.size || state.added !== before.added)) {
    contactsModule.raise(CONTACTS_EVENT, true);
    unawaited(contactsModule.calls.syncContacts);
  }
});
