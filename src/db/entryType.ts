/** Which way a transaction's money goes, seen from the user. */
export const entryType = {
  credit: 'CREDIT',
  debit: 'DEBIT',
  requested: 'REQUESTED',
  selfPay: 'SELF_PAY',
} as const;
export type entryType = (typeof entryType)[keyof typeof entryType];
