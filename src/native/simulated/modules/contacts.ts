import { defineModule } from '../defineModule';

export const contactsModule = defineModule('ContactsModule', {
  calls: () => ({
    fetchUserContacts: async () => '[]',
    fetchUserContactsWithLastTxn: async () => '[]',
    updateContacts: async () => undefined,
    syncContacts: async () => undefined,
    startObservingContactChanges: async () => undefined,
  }),
});
