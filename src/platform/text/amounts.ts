import { matches } from './matches';
import { sameText } from './sameText';

const withUpToTwoDecimals = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 2 });
const withoutPaise = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 0 });
const withPaise = new Intl.NumberFormat('en-IN', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
});

/** Writes rupees in Indian digit groups, with paise only if there are any: "1,23,456.50". */
export function formattedAmount(amount: number): string {
  return (amount % 1 === 0 ? withoutPaise : withPaise).format(amount);
}

/** Writes rupees in Indian digit groups, always with paise: "1,00,000.00". */
export const getFormattedAmountInCurrency = (amount: number) => withPaise.format(amount);

/** Writes rupees in Indian digit groups, without zeros at the end of the paise: "1,234.5". */
export const getFormattedNumberInLocale = (amount: number) => withUpToTwoDecimals.format(amount);

export const CurrencyType = sameText('RUPEES', 'DOLLAR');

export type CurrencyType = keyof typeof CurrencyType;

export const CURRENCIES: Readonly<Record<CurrencyType, string>> = { RUPEES: '₹', DOLLAR: '$' };

export const CURRENCY = CURRENCIES.RUPEES;

/** Reads a typed amount as a number. An empty text gives 0. */
export function getNumberFromCommaSeparatedAmount(text: string): number {
  return Number(text.replaceAll(',', ''));
}

/**
 * Returns what an amount field shows for a typed text: the amount in Indian digit groups, with as
 * many digits of the paise as the user has typed. Returns `undefined` if the text is refused and
 * the field keeps its former one.
 */
export function validateAmountInput(
  typed: string,
  maxDecimals: number,
  /** 0 means that there is no limit. */
  maxAmount = 0,
  pattern?: string,
): { amount: string } | undefined {
  if (typed === '') {
    return { amount: '' };
  }
  const amount = typed.replace(/[^\d.]/g, '');
  const number = Number(amount === '.' ? 0 : amount);
  const [rupees = '', paise] = amount.split('.');
  const isRefused =
    amount === '' ||
    Number.isNaN(number) ||
    (paise ?? '').length > maxDecimals ||
    (maxAmount > 0 && number > maxAmount) ||
    mayNotBeTyped(amount, pattern);
  const shownRupees = (rupees.replace(/^0+/, '') || '0').replace(/(\d)(?=(\d\d)+\d$)/g, '$1,');
  return isRefused
    ? undefined
    : { amount: paise === undefined ? shownRupees : `${shownRupees}.${paise}` };
}

/**
 * Whether a field refuses an amount because of its pattern. Only whole amounts are refused. If a
 * field refused the first keys of "0.5" or the point of "12.5", the next digits would make it 5 or
 * 125. Such amounts are shown with an error instead.
 */
export const mayNotBeTyped = (amount: string, pattern?: string): boolean =>
  Number(amount) > 0 && !amount.includes('.') && !matches(String(Number(amount)), pattern);

/**
 * Returns what an amount field shows for an amount from a code, a bill or the server. Returns
 * `undefined` if the text is no amount above 0 or doesn't match the pattern.
 */
export function formatGivenAmount(text: string, pattern?: string): string | undefined {
  if (text === '') {
    return '';
  }
  const amount = amountIn(text) ?? '';
  const isGiven = Number(amount) > 0 && matches(String(Number(amount)), pattern);
  return isGiven ? validateAmountInput(amount, 2)?.amount : undefined;
}

/**
 * Returns the only amount in a text, without its currency and its commas. Letters and signs can
 * change an amount, so "1e3" must not become 13, and "-5" must not become 5.
 */
export function amountIn(text: string): string | undefined {
  const digits = text.replace(AROUND_AMOUNT, '');
  // No thousands begin with 0, so "0,500" must not become 500.
  const amount = digits.startsWith('0') ? digits : digits.replace(GROUP_COMMA, '');
  return /^(\d+\.?\d*|\.\d+)$/.test(amount) ? amount : undefined;
}

/** The text before and after an amount, such as "Rs." or "₹". A sign belongs to the amount. */
const AROUND_AMOUNT = /^(?:[a-z]+\.|[^\d.+\-−])+|[^\d.]+$/gi;

/** A comma between groups of digits, unlike the one in "12,50". */
const GROUP_COMMA = /,(?=(\d\d\d?,)*\d{3}(?!\d))/g;

/** Rounds an amount to whole paise before it is sent, since sums of fractions are not exact. */
export const amountToSend = (amount: number) => Number(amount.toFixed(2));

/** Writes an amount in the form in which it is sent: "1500.00". */
export const amountTextToSend = (amount: number) => amount.toFixed(2);
