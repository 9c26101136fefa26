/**
 * Returns the only amount in a text, without its currency and its commas. Letters and signs can
 * change an amount, so "1e3" must not become 13, and "-5" must not become 5.
 */
export function amountIn(text: string): string | undefined {
  const digits = text.replace(AROUND_AMOUNT, '');
  // No thousands begin with 0, so "0,500" must not become 500.
  const amount = digits.startsWith('0') ? digits : digits.replace(GROUP_COMMA, '');
  return /^(\d+(\.\d{0,2})?|\.\d\d?)$/.test(amount) ? amount : undefined;
}

/** The text before and after an amount, such as "Rs." or "₹". A sign belongs to the amount. */
const AROUND_AMOUNT = /^(?:[a-z]+\.|[^\d.+\-−])+|[^\d.]+$/gi;

/** A comma between groups of digits, unlike the one in "12,50". */
const GROUP_COMMA = /,(?=(\d\d\d?,)*\d{3}(?!\d))/g;
