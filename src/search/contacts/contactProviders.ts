import type { SearchWidgetData } from '@/network/wire/search';
import type { ContactList } from './contactList';
import { useContactList } from './useContactList';

export interface ContactProviderParams {
  dataProviders: SearchWidgetData['dataProviders'];
  /** Absent until something is typed. */
  searchQuery?: string;
  hasPermission: boolean;
  hasCheckedForPermission: boolean;
  isFetchingContacts: boolean;
}

export type UseContactProvider = (params: ContactProviderParams) => ContactList;

export const useSendMoneyContactProvider: UseContactProvider = (params) =>
  useContactList('SEND_MONEY', sourcesOf(params));
export const useRechargeContactProvider: UseContactProvider = (params) =>
  useContactList('RECHARGE', sourcesOf(params));
export const useWhitelistedContactProvider: UseContactProvider = (params) =>
  useContactList('WHITELISTED', sourcesOf(params));

const sourcesOf = ({ searchQuery, ...params }: ContactProviderParams) => ({
  ...params,
  query: searchQuery,
  contacts: [],
  suggestions: [],
});
