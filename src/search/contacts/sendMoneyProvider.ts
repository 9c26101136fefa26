import type { UseContactProvider } from './contactProviders';
import { useContactList } from './useContactList';
import { usePhoneBook } from './usePhoneBook';

export const useSendMoneyContactProvider: UseContactProvider = ({ searchQuery, ...params }) => {
  const { contacts } = usePhoneBook(params);
  return useContactList('SEND_MONEY', { ...params, query: searchQuery, contacts, suggestions: [] });
};
