/*
 * Builds the list of people to pay from three sources: the phone book, suggestions and the
 * server's answers to a typed number. Suggestions appear at once with their names from the phone
 * book, and the last payments are added when the ledger has been read. Choosing them also reports
 * the choice and writes current names back to the store. A change of the page, the phone book or
 * the ledger setting starts this again and discards answers still on their way.
 */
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

/** Lists people to pay: suggestions, all contacts, and others whom the server finds by number. */
export const useSendMoneyContactProvider: UseContactProvider = (params) => {
  const phoneBook = usePhoneBook(params);
  const isLedgerOn = useSetting(() => fetchTxnLedgerUpdateConfig().enableP2PLedger === true);
  const suggestions = useSuggestions(params.dataProviders, phoneBook, isLedgerOn);
  const { contacts, findContact } = phoneBook;

  // Runs for the cards that the server found. If reading the payments fails, the people are still
  // listed, only without their last payment.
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

/**
 * A shared list keeps the same identity, so setting it again does not cause another render.
 */
const nobody: readonly ContactDetails[] = [];

/** Chooses the suggestions, and does so again when the page or the phone book changes. */
function useSuggestions(
  dataProviders: SearchWidgetData['dataProviders'],
  { contacts, findContact }: PhoneBook,
  isLedgerOn: boolean,
): readonly ContactDetails[] {
  const [suggestions, setSuggestions] = useState(nobody);
  const isLedgerReady = useSelector(getContactSliceState);
  const hasContacts = contacts.length > 0;

  // As an effect event, this sees the latest contacts and ledger state without making them
  // dependencies of the effect below. It gets `show` from its caller, so that each run can be cut
  // off from the state separately.
  const suggest = useEffectEvent((show: typeof setSuggestions) => {
    // This reads the state without subscribing to it. Otherwise, the names that are stored below
    // would start it again.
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
    storeNames(people, chosen);
    if (!isLedgerOn || !isLedgerReady) {
      show(people);
      return;
    }
    // The names are shown before the ledger answers. The answer then replaces the whole list, and
    // if the read fails, this list simply stays.
    show((shown) => keepPayments(shown, people));
    getContactDetailsFromPrimitiveCardWithLastTxn(cards, type, findContact).then(
      (found) => show(getContactName(found, findContact)),
      () => undefined,
    );
  });

  // Both parts of the cleanup are needed: `cancel` stops a run that still waits for the payees,
  // and `isCurrent` drops the answer of a run that has already asked the ledger. Otherwise a slow
  // old answer could overwrite a newer list.
  useLayoutEffect(() => {
    let isCurrent = true;
    const cancel = oncePayeesAreKnown(() =>
      suggest((people) => isCurrent && setSuggestions(people)),
    );
    return () => {
      isCurrent = false;
      cancel();
    };
  }, [dataProviders, findContact, isLedgerOn]);

  // Hides the suggestions in the same render in which the contacts disappear, before the effect
  // has cleared the state.
  return hasContacts ? suggestions : nobody;
}

/**
 * Only lists that the app may change are reported. The number of cards is given only if the
 * server's cards are shown, and is undefined for people paid recently.
 */
function reportChoice({ type, cards, recentCount }: Suggestions): void {
  if (type === 'CLIENT_CONTACT_PREFETCHED') {
    reportSuggestions('contacts', recentCount > 0 ? undefined : cards.length);
  }
}

/** Stores the names that the suggested people have in the phone book now. */
function storeNames(people: readonly ContactDetails[], { recentCount }: Suggestions): void {
  // The check for zero matters, because `slice(-0)` returns the whole list and would store the
  // server's cards as payees. With "Self pay" and "Meera" and a count of 1, only Meera is stored.
  if (recentCount > 0) {
    const recent = people.slice(-recentCount);
    const names = recent.map(({ number = '', name }) => ({ number, name: name ?? undefined }));
    dispatch(syncContactsNamesInSuggestedContacts(names));
  }
}

/** Keeps showing the last payment with each person until the ledger has been read again. */
function keepPayments(
  shown: readonly ContactDetails[],
  people: readonly ContactDetails[],
): ContactDetails[] {
  // Payments are matched by number and not by name, so a person who is renamed in the phone book
  // keeps the amount shown.
  const payments = new Map(
    shown.map(({ number, latestTransaction }) => [number, latestTransaction]),
  );
  return people.map((contact) => ({
    ...contact,
    latestTransaction: contact.latestTransaction ?? payments.get(contact.number),
  }));
}
