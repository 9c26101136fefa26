import { sameText } from './sameText';

const whole = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 0 });
const withPaise = new Intl.NumberFormat('en-IN', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
});

/** Rupees in Indian digit groups, with paise only where there are some: "1,23,456.50". */
export function formattedAmount(amount: number): string {
  return (amount % 1 === 0 ? whole : withPaise).format(amount);
}

export const CurrencyType = sameText('RUPEES', 'DOLLAR');

export type CurrencyType = keyof typeof CurrencyType;

export const CURRENCIES: Readonly<Record<CurrencyType, string>> = { RUPEES: '₹', DOLLAR: '$' };

export const CURRENCY = CURRENCIES.RUPEES;

/** A typed amount as a number: 0 for an empty text. */
export function getNumberFromCommaSeparatedAmount(text: string): number {
  return Number(text.replaceAll(',', ''));
}
