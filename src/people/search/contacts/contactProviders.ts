/*
 * Provides two hooks that each gather people from their own source and hand them to
 * `useContactList`, which makes the list to show. The recharge hook joins the page's cards with
 * the phone book and also reads cards found by the server. The invite hook takes its people from
 * the contact sync and remembers the last result that wasn't empty.
 */
import { useEffect, useState } from 'react';
import type { SearchResultCard, SearchWidgetData } from '@/network/wire/search';
import type { ContactRow } from '@/people/contacts/contactRows';
import { triggerContactEvent } from '@/people/contacts/contactSyncSteps';
import { useContactSyncPolling } from '@/people/contacts/useContactSyncPolling';
import { listOf } from '@/platform/json';
import type { ContactDetails } from './ContactDetails';
import { findDataProviderByType, type ContactList, type ContactSources } from './contactList';
import { getContactDetailsFromPrimitiveCard, getContactName } from './contactsFromCards';
import { useContactList } from './useContactList';
import { usePhoneBook, type PhoneBook } from './usePhoneBook';

/**
 * Callers describe the page and the permission, while the hooks fill in the people themselves.
 */
export type ContactProviderParams = Omit<ContactSources, 'contacts' | 'suggestions' | 'lookUp'>;

export type UseContactProvider = (params: ContactProviderParams) => ContactList;

/**
 * Lists people whose phone can be recharged. These are the people on the cards of the page, with
 * their names from the phone book, and all contacts.
 */
export const useRechargeContactProvider: UseContactProvider = (params) => {
  const phoneBook = usePhoneBook(params);
  const suggestions = rechargeSuggestions(params.dataProviders, phoneBook);
  const { contacts } = phoneBook;
  // `contacts` and `suggestions` follow the spread so that they complete the caller's parameters.
  return useContactList('RECHARGE', { ...params, contacts, suggestions }, readFound);
};

/** Lists people who can be asked for an invite. */
export const useWhitelistedContactProvider: UseContactProvider = (params) => {
  const { dataProviders, hasPermission } = params;
  const isWanted = findDataProviderByType(dataProviders, 'CLIENT_CONTACT_WHITELIST') !== undefined;
  // Polling needs both a page that asks for this list and the permission, so other pages cause no
  // sync through this hook.
  const { whitelistedContacts, isLoading } = useContactSyncPolling(isWanted && hasPermission);
  useEffect(() => {
    if (isLoading) {
      triggerContactEvent('CARD_CONTACT_LIST_LOADING');
    }
  }, [isLoading, whitelistedContacts]);

  // If a later sync finds nobody, the people who are already listed stay.
  const [shown, setShown] = useState(whitelistedContacts);
  // Setting state while rendering makes React render again at once, without showing the old list
  // first. The comparison ends the loop, which works only while the sync hook returns the same
  // array between changes. A result of two people followed by an empty one leaves the two in
  // `shown`.
  if (whitelistedContacts.length > 0 && whitelistedContacts !== shown) {
    setShown(whitelistedContacts);
  }
  // The sync's own loading state replaces the caller's `isFetchingContacts`, and a missing
  // permission hides the people without forgetting them.
  return useContactList('WHITELISTED', {
    ...params,
    contacts: hasPermission ? shown.map(toInvite) : nobody,
    suggestions: nobody,
    isFetchingContacts: isLoading,
  });
};

/**
 * Turns null into undefined for the fields that `ContactDetails` treats as optional.
 */
const toInvite = ({
  id,
  displayName,
  number,
  photoUri,
  sanitizedNumber,
}: ContactRow): ContactDetails => ({
  id,
  name: displayName,
  number,
  photoUri: photoUri ?? undefined,
  type: 'CLIENT_CONTACT_WHITELIST',
  sanitizedNumber: sanitizedNumber ?? undefined,
});

/**
 * One shared array keeps its identity across renders, which a fresh `[]` wouldn't.
 */
const nobody: readonly ContactDetails[] = [];

function rechargeSuggestions(
  dataProviders: SearchWidgetData['dataProviders'],
  { mayRead, findContact }: PhoneBook,
): readonly ContactDetails[] {
  // A page without prefetched cards gives an empty list here, so the steps below need no check.
  const cards = listOf(findDataProviderByType(dataProviders, 'PRE_FETCHED')?.searchValues);
  const people = getContactDetailsFromPrimitiveCard(cards, 'PRE_FETCHED', true, mayRead);
  return getContactName(people, findContact);
}

/**
 * Found cards are read in the plain layout: the whole title is the name and the description is the
 * number.
 */
const readFound = async (cards: readonly SearchResultCard[]) =>
  getContactDetailsFromPrimitiveCard(cards, 'SERVER');
