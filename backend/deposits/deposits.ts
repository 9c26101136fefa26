import type { Account, Bank } from '../ledger/bank.ts';
import type { Party } from '../ledger/parties.ts';

/** A period for which money can be deposited, with its interest rate. */
export interface DepositTerm {
  months: number;
  /** Per cent a year. */
  rate: number;
}

export interface Deposit extends DepositTerm {
  /** Rupees */
  amount: number;
  /** When the deposit was paid in, in epoch milliseconds. */
  since: number;
}

export const depositTerms: readonly DepositTerm[] = [
  { months: 6, rate: 6.5 },
  { months: 12, rate: 7.9 },
  { months: 24, rate: 8.1 },
];

/** The smallest and the largest deposit, in rupees. */
export const depositLimits = { least: 1000, most: 1_00_000 };

export const titleOfTerm = ({ months }: DepositTerm) =>
  months < 12 ? `${months} months` : `${months / 12} year${months > 12 ? 's' : ''}`;

/** The amount that is paid out, in whole rupees with interest, and the time of the payout. */
export function payoutOf({ amount, months, rate, since }: Deposit) {
  const day = new Date(since);
  day.setMonth(day.getMonth() + months);
  return { amount: Math.floor(amount * (1 + (rate * months) / 1200)), time: day.getTime() };
}

/** The bank account that holds the money of all deposits of a user. It is opened on first use. */
export const depositAccount = (bank: Bank, { name, mobileNumber }: Party, balance = 0): Account =>
  bank.open({ id: `${mobileNumber}/FD`, name: `${name}, fixed deposits`, balance });

const DAY = 24 * 60 * 60_000;

/** Two older deposits for a sample user. Their money is put into the bank too. */
export function createSampleDeposits(bank: Bank, user: Party): Deposit[] {
  const deposits = [
    { amount: 25_000, months: 12, rate: 7.9, since: Date.now() - 200 * DAY },
    { amount: 10_000, months: 24, rate: 8.1, since: Date.now() - 400 * DAY },
  ];
  depositAccount(bank, user, 35_000_00);
  return deposits;
}
