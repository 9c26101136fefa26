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

/** The list for what is typed. Whom the server finds comes in while that text is on show. */
export function useContactList(
  kind: ContactProviderType,
  sources: Omit<ContactSources, 'lookUp'>,
  readFound?: (cards: readonly SearchResultCard[]) => Promise<readonly ContactDetails[]>,
): ContactList {
  const [held, setHeld] = useState(noLookUp);
  const list = listContacts(kind, { ...sources, lookUp: held });
  const { lookUp } = list;
  if (lookUp !== held) {
    setHeld(lookUp);
  }

  const find = useEffectEvent(async (question: string) => {
    const provider = findDataProviderByType(sources.dataProviders, 'SERVER');
    const cards = provider && (await findOnServer(provider, question));
    return cards && readFound?.(cards);
  });
  useEffect(() => {
    if (lookUp.question !== undefined) {
      const take = (found?: readonly ContactDetails[]) =>
        setHeld((present) => takeAnswer(present, lookUp, found));
      find(lookUp.question).then(take, () => take());
    }
  }, [lookUp]);

  return list;
}
