import { sameText } from '@/platform/text/sameText';

/** The kind of a payment status page. */
export const TransactionMode = sameText('UPI', 'REWARDS', 'AUTOPAY');

export type TransactionMode = keyof typeof TransactionMode;
