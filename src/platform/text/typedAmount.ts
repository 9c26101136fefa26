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
  if (added.length > 1) {
    // On a slow phone, several keys may arrive at once, and the last one may be the decimal sign.
    const pasted = amountIn(added.replace(/\s/g, '').replace(/,$/, '.'));
    return pasted === undefined
      ? undefined
      : { amount: before + pasted + after, isPointComma: added.endsWith(',') };
  }
  const wasComma = former?.isPointComma === true && former.amount === withoutCommas(shown);
  if (added === ',') {
    // This is the second comma of "1,00,000".
    const isGroup = wasComma && /\.\d{2}$/.test(before);
    const amount = `${isGroup ? before.replace('.', '') : before}.${after}`;
    return { amount, isPointComma: true };
  }
  const amount = before + added + after;
  if (added === '' && /^0+$/.test(amount)) {
    // The user has deleted the 2 of "2,000".
    return { amount: '', isPointComma: false };
  }
  return wasComma && /\.\d{3}$/.test(amount)
    ? { amount: amount.replace('.', ''), isPointComma: false }
    : { amount, isPointComma: wasComma };
}

/** Finds the part of the new text that was typed or pasted, and the unchanged parts around it. */
function changeBetween(former: string, text: string) {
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
