/*
 * Pairs each currency name with its symbol; a name without one does not compile.
 */
import { sameText } from '@/platform/text/sameText';

export const CurrencyType = sameText('RUPEES', 'DOLLAR');

export type CurrencyType = keyof typeof CurrencyType;

export const CURRENCIES: Readonly<Record<CurrencyType, string>> = { RUPEES: '₹', DOLLAR: '$' };

export const CURRENCY = CURRENCIES.RUPEES;
