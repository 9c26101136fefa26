/** Reads the phone's contacts from their table. */
export const useContactRepository = () => repository;

const loadQueries = () => import('./contactRows');

const repository = {
  /** Reads the contacts who can be invited. */
  fetchWhiteListedContacts: async () => (await loadQueries()).readWhitelistedContacts(),
  getAllContacts: async () => (await loadQueries()).readMobileContacts(),
};

export type ContactRepository = typeof repository;
