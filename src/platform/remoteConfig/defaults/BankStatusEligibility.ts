import type { BankStatusType } from '@/network/vocabulary/BankStatusType';

/** Whether an account may pay while its bank is in a degraded state. */
export type BankStatusEligibility = Readonly<Partial<Record<BankStatusType, boolean>>>;

export const BankStatusEligibility: BankStatusEligibility = Object.freeze({
  LOW_SUCCESS_RATE: false,
  MEDIUM_SUCCESS_RATE: false,
});
