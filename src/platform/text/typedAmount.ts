/**
 * Returns the keys that the user has typed into an input for an amount, without the commas that the
 * input has added. `shown` is the input's former text, and `former` are the keys of that text.
 * Returns `undefined` if the user has pasted something else than an amount.
 */
export function readKeys(text: string, shown: string, former = ''): string | undefined {
  const typed = text.replace(CURRENCY_OR_SPACE, '').trim();
  if (/[^\d.,]/.test(typed)) {
    return undefined;
  }
  const { before, added, after } = changeBetween(shown, typed);
  if (before === '' && added.length > 1) {
    // The pasted text may have replaced an amount that ends with the same digits.
    return typed;
  }
  if (added === '' && /^0+$/.test(before + after)) {
    // The user has deleted the 2 of "2,000".
    return '';
  }
  // The commas that the user has typed are kept, unless the digits before them mean another amount
  // now: without its last digit, "1,500" is 150.
  const kept = former.slice(0, former.length + before.length - withoutCommas(shown).length);
  return (after === '' && amountOf(kept) === before ? kept : before) + added + after;
}

/**
 * Returns the amount that the user means. Some keyboards have a comma as their decimal sign, so "0,5"
 * must not become 5. Until the third digit behind it, the comma of "1,500" is taken for such a sign.
 */
export function amountOf(keys: string): string {
  // "0,500" and "1234,500" have no groups of digits.
  const isGrouped = /^[1-9]\d{0,2},/.test(keys);
  return (isGrouped ? keys.replace(/,(?=\d\d[\d,])/g, '') : keys).replaceAll(',', '.');
}

/** What people copy together with an amount, such as "Rs. 500/-", "1 000" or an invisible mark. */
const CURRENCY_OR_SPACE = /₹|rupees?|rs\.?|inr|\/-|\p{Cf}|\s(?=\d{3}(?!\d))/giu;

interface Change {
  before: string;
  added: string;
  after: string;
}

/** Finds the part of the new text that was typed or pasted, and the unchanged parts around it. */
function changeBetween(former: string, text: string): Change {
  const most = Math.min(former.length, text.length);
  let start = 0;
  while (start < most && former[start] === text[start]) {
    start += 1;
  }
  let end = 0;
  while (end < most - start && former.at(-1 - end) === text.at(-1 - end)) {
    end += 1;
  }
  return {
    before: withoutCommas(text.slice(0, start)),
    added: text.slice(start, text.length - end),
    after: withoutCommas(text.slice(text.length - end)),
  };
}

const withoutCommas = (text: string) => text.replaceAll(',', '');
