import { sameText } from '@/platform/text/sameText';

/** A bank's health. `STATUS_NOT_AVAILABLE` counts as healthy. */
export const BankStatusType = sameText(
  'UP',
  'MEDIUM_SUCCESS_RATE',
  'LOW_SUCCESS_RATE',
  'STATUS_NOT_AVAILABLE',
);

export type BankStatusType = keyof typeof BankStatusType;
