import { useEffectEvent, useLayoutEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import type { SearchResultCard, SearchWidgetData } from '@/network/wire/search';
import { getContactSliceState } from '@/people/contacts/ContactsSlice';
import { syncContactsNamesInSuggestedContacts } from '@/people/payees/RecentPayeesSlice';
import { oncePayeesAreKnown, reportSuggestions } from '@/people/payees/suggested/suggesting';
import { limitWait } from '@/platform/async';
import {
  fetchSuggestedContactsCountToDisplay,
  fetchTxnLedgerUpdateConfig,
} from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { currentState, dispatch } from '@/platform/storeRef';
import type { ContactDetails } from './ContactDetails';
import type { UseContactProvider } from './contactProviders';
import {
  getContactDetailsFromPrimitiveCard,
  getContactDetailsFromPrimitiveCardWithLastTxn,
  getContactName,
} from './contactsFromCards';
import { chooseSuggestions, type Suggestions } from './sendMoneySuggestions';
import { useContactList } from './useContactList';
import { usePhoneBook, type PhoneBook } from './usePhoneBook';

/** Whom money can be sent to: those whom the user paid last, all contacts, and whom the server knows. */
export const useSendMoneyContactProvider: UseContactProvider = (params) => {
  const phoneBook = usePhoneBook(params);
  const isLedgerOn = useSetting(() => fetchTxnLedgerUpdateConfig().enableP2PLedger === true);
  const suggestions = useSuggestions(params.dataProviders, phoneBook, isLedgerOn);
  const { contacts, findContact } = phoneBook;

  const readFound = async (cards: readonly SearchResultCard[]) => {
    const found = getContactDetailsFromPrimitiveCard(cards, 'SERVER');
    return isLedgerOn
      ? limitWait(
          getContactDetailsFromPrimitiveCardWithLastTxn(cards, 'SERVER', findContact),
        ).catch(() => found)
      : found;
  };
  return useContactList('SEND_MONEY', { ...params, contacts, suggestions }, readFound);
};

const nobody: readonly ContactDetails[] = [];

/** Chosen anew when the page or the phone book brings other people. */
function useSuggestions(
  dataProviders: SearchWidgetData['dataProviders'],
  { contacts, findContact }: PhoneBook,
  isLedgerOn: boolean,
): readonly ContactDetails[] {
  const [suggestions, setSuggestions] = useState(nobody);
  const isLedgerReady = useSelector(getContactSliceState);
  const hasContacts = contacts.length > 0;

  const suggest = useEffectEvent((show: typeof setSuggestions) => {
    // Not by subscription: the names that are handed back below would begin it again.
    const recent = [...(currentState()?.RecentPayees.suggestedContacts?.values() ?? [])];
    const counts = fetchSuggestedContactsCountToDisplay();
    const chosen = hasContacts && chooseSuggestions(dataProviders, recent, counts);
    if (!chosen) {
      show(nobody);
      return;
    }
    const { cards, type } = chosen;
    const people = getContactName(getContactDetailsFromPrimitiveCard(cards, type), findContact);
    reportChoice(chosen);
    handBackNames(people, chosen);
    if (!isLedgerOn || !isLedgerReady) {
      show(people);
      return;
    }
    show((shown) => withPaymentsOf(shown, people));
    getContactDetailsFromPrimitiveCardWithLastTxn(cards, type, findContact).then(
      (found) => show(getContactName(found, findContact)),
      () => undefined,
    );
  });

  useLayoutEffect(() => {
    let isPresent = true;
    const callOff = oncePayeesAreKnown(() =>
      suggest((people) => isPresent && setSuggestions(people)),
    );
    return () => {
      isPresent = false;
      callOff();
    };
  }, [dataProviders, findContact, isLedgerOn]);

  return hasContacts ? suggestions : nobody;
}

function reportChoice({ type, cards, ownCards }: Suggestions): void {
  if (type === 'CLIENT_CONTACT_PREFETCHED') {
    reportSuggestions('contacts', ownCards > 0 ? undefined : cards.length);
  }
}

/** The phone book may name people otherwise than when they were paid. */
function handBackNames(people: readonly ContactDetails[], { ownCards }: Suggestions): void {
  if (ownCards > 0) {
    const own = people.slice(-ownCards);
    const names = own.map(({ number = '', name }) => ({ number, name: name ?? undefined }));
    dispatch(syncContactsNamesInSuggestedContacts(names));
  }
}

/** People keep the payment that stands below their name until the ledger has been read again. */
function withPaymentsOf(
  shown: readonly ContactDetails[],
  people: readonly ContactDetails[],
): ContactDetails[] {
  const payments = new Map(
    shown.map(({ number, latestTransaction }) => [number, latestTransaction]),
  );
  return people.map((contact) => ({
    ...contact,
    latestTransaction: contact.latestTransaction ?? payments.get(contact.number),
  }));
}
