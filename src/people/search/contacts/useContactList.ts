/*
 * Keeps the current look-up in state, lets `listContacts` derive the list and the next look-up
 * from it, and asks the server whenever a look-up has a question.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import type { SearchResultCard } from '@/network/wire/search';
import { findOnServer } from '../findOnServer';
import type { ContactDetails } from './ContactDetails';
import {
  findDataProviderByType,
  listContacts,
  noLookUp,
  takeAnswer,
  type ContactList,
  type ContactProviderType,
  type ContactSources,
} from './contactList';

/** Returns the list for the typed text, and adds the people whom the server finds for it. */
export function useContactList(
  kind: ContactProviderType,
  sources: Omit<ContactSources, 'lookUp'>,
  readFound?: (cards: readonly SearchResultCard[]) => Promise<readonly ContactDetails[]>,
): ContactList {
  const [lastLookUp, setLastLookUp] = useState(noLookUp);
  const list = listContacts(kind, { ...sources, lookUp: lastLookUp });
  const { lookUp } = list;
  // Setting state while rendering makes React render again at once. This ends only when
  // `listContacts` returns the look-up it was given.
  if (lookUp !== lastLookUp) {
    setLastLookUp(lookUp);
  }

  const find = useEffectEvent(async (question: string) => {
    const provider = findDataProviderByType(sources.dataProviders, 'SERVER');
    const cards = provider && (await findOnServer(provider, question));
    return cards && readFound?.(cards);
  });
  useEffect(() => {
    if (lookUp.question !== undefined) {
      // The answer is passed on with the look-up it belongs to, since another may be current by
      // then. A failure counts as an answer without people.
      const take = (found?: readonly ContactDetails[]) =>
        setLastLookUp((current) => takeAnswer(current, lookUp, found));
      find(lookUp.question).then(take, () => take());
    }
  }, [lookUp]);

  return list;
}
