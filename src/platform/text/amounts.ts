import { matches } from './matches';
import { sameText } from './sameText';

const asTyped = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 2 });
const whole = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 0 });
const withPaise = new Intl.NumberFormat('en-IN', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
});

// Rupees in Indian digit groups: …

/** … with paise only where there are some: "1,23,456.50", */
export function formattedAmount(amount: number): string {
  return (amount % 1 === 0 ? whole : withPaise).format(amount);
}

/** … with paise in any case: "1,00,000.00", */
export const getFormattedAmountInCurrency = (amount: number) => withPaise.format(amount);

/** … as one types them: "1,234.5". */
export const getFormattedNumberInLocale = (amount: number) => asTyped.format(amount);

export const CurrencyType = sameText('RUPEES', 'DOLLAR');

export type CurrencyType = keyof typeof CurrencyType;

export const CURRENCIES: Readonly<Record<CurrencyType, string>> = { RUPEES: '₹', DOLLAR: '$' };

export const CURRENCY = CURRENCIES.RUPEES;

/** A typed amount as a number: 0 for an empty text. */
export function getNumberFromCommaSeparatedAmount(text: string): number {
  return Number(text.replaceAll(',', ''));
}

/**
 * The amount to show for what has been typed: in Indian groups, with the paise as far as they are
 * typed. Nothing where the key is refused and the former text stays.
 */
export function validateAmountInput(
  typed: string,
  maxDecimals: number,
  /** 0 is no limit. */
  maxAmount = 0,
  /** Leading zeros are dropped, since they may be all that is left of "2,050" without its 2. */
  hasNoLeadingZero = false,
  /** Has to fit the amount as a number: "12.5" for "12.50". */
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
 * The text to show for an amount that a code, a bill or the server gave; none where the field would
 * show another number. It drops letters and signs, but "1e3" isn't 13, and "-5" isn't 5.
 */
export function givenAmount(text: string, pattern?: string): string | undefined {
  const shown = validateAmountInput(text, 2, 0, true, pattern)?.amount;
  if (!shown) {
    return text === '' ? '' : undefined;
  }
  const given = Number(text.replace(AROUND_AMOUNT, '').replace(GROUP_COMMA, ''));
  return getNumberFromCommaSeparatedAmount(shown) === given ? shown : undefined;
}

/** A currency, for example. Signs belong to the amount. */
const AROUND_AMOUNT = /^[^\d.+\-−]+|[^\d.]+$/g;

/** The one in "12,50" is none. */
const GROUP_COMMA = /,(?=(\d\d\d?,)*\d{3}(?!\d))/g;

// How amounts leave the app: as a number without traces of binary fractions, or as a text.

export const amountToSend = (amount: number) => Number(amount.toFixed(2));

/** "1500.00" */
export const amountTextToSend = (amount: number) => amount.toFixed(2);
