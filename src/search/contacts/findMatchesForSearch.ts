import { sanitizeMobileNumber, tenDigitsOf } from '@/platform/text/numbers';
import type { ContactDetails } from './ContactDetails';

/** Letters of any script: names are written in all of them. */
export const hasLetters = (text: string) => /\p{L}/u.test(text);

/**
 * The contacts whose name holds each word of a text, or whose number holds the number that it is.
 * Blanks alone match nobody.
 */
export function findMatchesForSearch<Contact extends ContactDetails>(
  query: string,
  contacts: readonly Contact[],
): readonly Contact[] {
  const text = query.trim();
  if (hasLetters(text)) {
    const words = text.toLowerCase().split(/\s+/);
    return contacts.filter((contact) => {
      const { name } = keysOf(contact);
      return words.every((word) => name.includes(word));
    });
  }
  if (!/\d/.test(text)) {
    return [];
  }
  const digits = tenDigitsOf(text) ?? sanitizeMobileNumber(text);
  return contacts.filter((contact) => keysOf(contact).number.includes(digits));
}

interface SearchKeys {
  name: string;
  number: string;
}

/** Worked out once for each contact, not at each letter. */
const knownKeys = new WeakMap<ContactDetails, SearchKeys>();

function keysOf(contact: ContactDetails): SearchKeys {
  let keys = knownKeys.get(contact);
  if (!keys) {
    const { name, number } = contact;
    keys = {
      name: (name ?? '').toLowerCase(),
      // As it is written, and as it is dialled: "98765.00017" is found by its ten digits too.
      number: `${sanitizeMobileNumber(number ?? '')} ${tenDigitsOf(number) ?? ''}`,
    };
    knownKeys.set(contact, keys);
  }
  return keys;
}
