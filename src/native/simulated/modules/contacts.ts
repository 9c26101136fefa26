import { contactCalls, CONTACTS_PERMISSION, noteThatCopied } from '@/native/contactCalls';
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

/** How the phone book gets into the app's table. One that ends unnoticed never says that it is done. */
type Copying = 'atOnce' | 'slow' | 'unnoticed' | 'fails';

const SLOW_COPY = 5000;

const isIPhone = systemName === 'ios';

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
      keepMarks: async (marks) => module.change({ marks }),
      whenCopied: async () => {
        if (module.state.copying !== 'unnoticed') {
          await noteThatCopied(userDefaultsModule.calls);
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
    // It ends with the run of the app that began it.
    clearTimeout(before.copy);
  }
  if (state.isObserved && (state.size !== before.size || state.added !== before.added)) {
    contactsModule.raise(CONTACTS_EVENT, true);
    unawaited(contactsModule.calls.syncContacts);
  }
});
