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
    return contacts.filter((contact) => words.every((word) => nameOf(contact).includes(word)));
  }
  if (!/\d/.test(text)) {
    return [];
  }
  const digits = tenDigitsOf(text) ?? sanitizeMobileNumber(text);
  return contacts.filter((contact) => numberOf(contact).includes(digits));
}

const nameOf = once(({ name }) => (name ?? '').toLowerCase());

/** As it is written, and as it is dialled: "98765.00017" is found by its ten digits too. */
const numberOf = once(
  ({ number }) => `${sanitizeMobileNumber(number ?? '')} ${tenDigitsOf(number) ?? ''}`,
);

/** Worked out once for each contact, not at each letter. */
function once(read: (contact: ContactDetails) => string): (contact: ContactDetails) => string {
  const known = new WeakMap<ContactDetails, string>();
  return (contact) => {
    let text = known.get(contact);
    if (text === undefined) {
      text = read(contact);
      known.set(contact, text);
    }
    return text;
  };
}
