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
    const names = namesOf(contacts);
    return contacts.filter((_, index) => words.every((word) => names[index]?.includes(word)));
  }
  if (!/\d/.test(text)) {
    return [];
  }
  const digits = tenDigitsOf(text) ?? sanitizeMobileNumber(text);
  const numbers = numbersOf(contacts);
  return contacts.filter((_, index) => numbers[index]?.includes(digits));
}

const namesOf = once(({ name }) => (name ?? '').toLowerCase());

/** As it is written, and as it is dialled: "98765.00017" is found by its ten digits too. */
const numbersOf = once(
  ({ number }) => `${sanitizeMobileNumber(number ?? '')} ${tenDigitsOf(number) ?? ''}`,
);

type Contacts = readonly ContactDetails[];

/** Worked out once for each list, not at each letter. */
function once(read: (contact: ContactDetails) => string): (contacts: Contacts) => string[] {
  const known = new WeakMap<Contacts, string[]>();
  return (contacts) => {
    const texts = known.get(contacts) ?? contacts.map(read);
    known.set(contacts, texts);
    return texts;
  };
}
