import {
  digitsToFind,
  hasLetters,
  sanitizeMobileNumber,
  tenDigitsOf,
} from '@/platform/text/numbers';
import type { ContactDetails } from './ContactDetails';

/**
 * Finds the contacts whose name contains each word of a text. A text without letters is compared
 * with their numbers. A text without letters and digits matches nobody.
 */
export function findMatchesForSearch<Contact extends ContactDetails>(
  query: string,
  contacts: readonly Contact[],
): readonly Contact[] {
  const text = query.trim();
  if (hasLetters(text)) {
    const words = text.toLowerCase().split(/\s+/);
    const names = namesOf(contacts);
    return contacts.filter((_, index) => words.every((word) => names[index]?.includes(word)));
  }
  const digits = digitsToFind(text);
  const numbers = numbersOf(contacts);
  return digits === undefined
    ? []
    : contacts.filter((_, index) => numbers[index]?.includes(digits));
}

const namesOf = oncePerList(({ name }) => (name ?? '').toLowerCase());

/** Each number as it is written and as ten digits, so that these also find "98765.00017". */
const numbersOf = oncePerList(
  ({ number }) => `${sanitizeMobileNumber(number ?? '')} ${tenDigitsOf(number) ?? ''}`,
);

type Contacts = readonly ContactDetails[];

/** Computes the texts once for each list, and not again for each letter that is typed. */
function oncePerList(read: (contact: ContactDetails) => string): (contacts: Contacts) => string[] {
  const cache = new WeakMap<Contacts, string[]>();
  return (contacts) => {
    const texts = cache.get(contacts) ?? contacts.map(read);
    cache.set(contacts, texts);
    return texts;
  };
}
