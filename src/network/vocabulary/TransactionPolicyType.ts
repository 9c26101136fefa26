import { sameText } from '@/platform/text/sameText';

/** Policy of a transaction request: `RECONCILIATION` asks for the state of given transactions. */
export const TransactionPolicyType = sameText('FRESH', 'RECONCILIATION');

export type TransactionPolicyType = keyof typeof TransactionPolicyType;
