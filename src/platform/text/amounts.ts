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
  /** Drops leading zeros. They appear when the user deletes the 2 of "2,050", for example. */
  hasNoLeadingZero = false,
  /** The amount has to match this pattern without zeros at its end: "12.50" is tested as "12.5". */
  pattern?: string,
): { amount: string } | undefined {
  if (typed === '') {
    return { amount: '' };
  }
  const digits = typed.replace(/[^\d.]/g, '');
  const amount = hasNoLeadingZero ? digits.replace(/^0+/, '') : digits;
  if (amount === '' && digits !== '') {
    return { amount: '' };
  }
  const number = Number(amount);
  const [rupees = '', paise] = amount.split('.');
  const isRefused =
    amount === '' ||
    Number.isNaN(number) ||
    (hasNoLeadingZero && amount.startsWith('.')) ||
    (paise ?? '').length > maxDecimals ||
    (maxAmount > 0 && number > maxAmount) ||
    !matches(String(number), pattern);
  const shownRupees = (rupees.replace(/^0+/, '') || '0').replace(/(\d)(?=(\d\d)+\d$)/g, '$1,');
  return isRefused
    ? undefined
    : { amount: paise === undefined ? shownRupees : `${shownRupees}.${paise}` };
}

/**
 * Returns what an amount field shows for an amount from a code, a bill or the server. Returns
 * `undefined` if the field would show another number: it drops letters and signs, but "1e3" must
 * not become 13, and "-5" must not become 5.
 */
export function formatGivenAmount(text: string, pattern?: string): string | undefined {
  const shown = validateAmountInput(text, 2, 0, true, pattern)?.amount;
  if (!shown) {
    return text === '' ? '' : undefined;
  }
  const given = Number(text.replace(AROUND_AMOUNT, '').replace(GROUP_COMMA, ''));
  return getNumberFromCommaSeparatedAmount(shown) === given ? shown : undefined;
}

/** The text before and after an amount, such as a currency. A sign belongs to the amount. */
const AROUND_AMOUNT = /^[^\d.+\-−]+|[^\d.]+$/g;

/** A comma between groups of digits, unlike the one in "12,50". */
const GROUP_COMMA = /,(?=(\d\d\d?,)*\d{3}(?!\d))/g;

/** Rounds an amount to whole paise before it is sent, since sums of fractions are not exact. */
export const amountToSend = (amount: number) => Number(amount.toFixed(2));

/** Writes an amount in the form in which it is sent: "1500.00". */
export const amountTextToSend = (amount: number) => amount.toFixed(2);
