import { amountIn } from './amounts';

/** An amount in an input, without the commas that the input shows. */
export interface TypedAmount {
  amount: string;
  /** The point was typed as a comma. With a third digit behind it, it separates thousands. */
  isPointComma: boolean;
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
  const isPointComma = former?.isPointComma === true && former.amount === withoutCommas(shown);
  if (added.length <= 1) {
    return readKey({ before, added, after }, isPointComma);
  }
  if (before !== '' && /^[\d.,]+$/.test(added)) {
    // On a slow phone, several keys may arrive at once. They may also arrive before the input shows
    // the point instead of the typed comma.
    return Array.from(added + after).reduce<TypedAmount>(
      (held, key) => readKey({ before: held.amount, added: key, after: '' }, held.isPointComma),
      { amount: before, isPointComma },
    );
  }
  // The pasted text may have replaced an amount that ends with the same digits.
  const amount = amountIn(typed.replace(/\s/g, '').replace(/,$/, '.'));
  return amount === undefined ? undefined : { amount, isPointComma: typed.endsWith(',') };
}

/** Reads the amount after a single key. `wasComma` says that its point was typed as a comma. */
function readKey({ before, added, after }: Change, wasComma: boolean): TypedAmount {
  if (added === ',') {
    // This is the second comma of "1,00,000".
    const isGroup = wasComma && /[1-9]\d*\.\d{2}$/.test(before);
    const amount = `${isGroup ? before.replace('.', '') : before}.${after}`;
    return { amount, isPointComma: true };
  }
  const amount = before + added + after;
  if (added === '' && /^0+$/.test(amount)) {
    // The user has deleted the 2 of "2,000".
    return { amount: '', isPointComma: false };
  }
  // This is the third digit of "1,000". No thousands begin with 0, so "0,500" doesn't become 500.
  return wasComma && after === '' && /[1-9]\d*\.\d{3}$/.test(amount)
    ? { amount: amount.replace('.', ''), isPointComma: false }
    : { amount, isPointComma: wasComma };
}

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
