import { amountIn } from './amountIn';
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
): { amount: string } | undefined {
  if (typed === '') {
    return { amount: '' };
  }
  const amount = typed.replace(/[^\d.]/g, '');
  const number = Number(amount === '.' ? 0 : amount);
  const [rupees = '', paise] = amount.split('.');
  const isRefused = amount === '' || Number.isNaN(number) || (paise ?? '').length > maxDecimals;
  const shownRupees = (rupees.replace(/^0+/, '') || '0').replace(/(\d)(?=(\d\d)+\d$)/g, '$1,');
  return isRefused
    ? undefined
    : { amount: paise === undefined ? shownRupees : `${shownRupees}.${paise}` };
}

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

/** Rounds an amount to whole paise before it is sent, since sums of fractions are not exact. */
export const amountToSend = (amount: number) => Number(amount.toFixed(2));

/** Writes an amount in the form in which it is sent: "1500.00". */
export const amountTextToSend = (amount: number) => amount.toFixed(2);
