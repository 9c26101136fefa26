import { amountIn } from './amounts';

/** An amount in an input, without the commas that the input shows. */
export interface TypedAmount {
  amount: string;
  /**
   * The last comma that was typed may separate groups of digits, as in "1,500". It is shown as a
   * point until the third digit behind it.
   */
  isGrouped: boolean;
}

/**
 * Reads the amount from the text of an input that has shown `shown` until now. Some keyboards have a
 * comma as their decimal sign, so "0,5" must not become 5. Returns `undefined` if the user has pasted
 * something else than an amount.
 */
export function readTypedAmount(
  typed: string,
  shown: string,
  former?: TypedAmount,
): TypedAmount | undefined {
  const { before, added, after } = changeBetween(shown, typed);
  const isGrouped = former?.isGrouped === true && former.amount === withoutCommas(shown);
  if (added.length <= 1) {
    return readKey({ before, added, after }, isGrouped);
  }
  if (before !== '' && /^[\d.,]+$/.test(added)) {
    // On a slow phone, several keys may arrive at once. They may also arrive before the input shows
    // the point instead of the typed comma.
    return Array.from(added + after).reduce<TypedAmount>(
      (held, key) => readKey({ before: held.amount, added: key, after: '' }, held.isGrouped),
      { amount: before, isGrouped },
    );
  }
  // The pasted text may have replaced an amount that ends with the same digits.
  const amount = amountIn(typed.replace(/\s/g, '').replace(/,$/, '.'));
  return amount === undefined
    ? undefined
    : { amount, isGrouped: typed.endsWith(',') && FIRST_GROUP.test(amount) };
}

/** Reads the amount after a single key. `wasGrouped` is `isGrouped` of the amount before it. */
function readKey({ before, added, after }: Change, wasGrouped: boolean): TypedAmount {
  if (added === ',') {
    // This is the second comma of "1,00,000".
    const isNextGroup = wasGrouped && /\.\d{2}$/.test(before);
    const amount = isNextGroup ? before.replace('.', '') + after : `${before}.${after}`;
    return { amount, isGrouped: wasGrouped || FIRST_GROUP.test(amount) };
  }
  const amount = before + added + after;
  if (added === '' && /^0+$/.test(amount)) {
    // The user has deleted the 2 of "2,000".
    return { amount: '', isGrouped: false };
  }
  const isGrouped = wasGrouped && after === '' && added !== '.';
  return { amount: isGrouped ? amount.replace(/\.(?=\d{3}$)/, '') : amount, isGrouped };
}

/** The digits before the first comma of a grouped amount. "0,500" and "1234,500" aren't grouped. */
const FIRST_GROUP = /^[1-9]\d{0,2}\.$/;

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
