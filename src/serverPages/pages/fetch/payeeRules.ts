import type { BankStatusType } from '@/network/wire/dataSync';
import { ownEntry } from '@/platform/json';
import { fetchMaximumAmountAllowedConfig } from '@/platform/remoteConfig/getters';

/** The merchant category code (MCC) that stands for a person. */
export const P2P_MCC = '0000';

/** Whether merchants of this category take no credit cards. `false` for people. */
export function checkIfRiskyMcc(mcc: string): boolean {
  const { mccNotAcceptingCC } = fetchMaximumAmountAllowedConfig();
  return (ownEntry(mccNotAcceptingCC ?? {}, mcc) ?? P2P_MCC) !== P2P_MCC;
}

/** Whether payments to the payee's bank may fail or get stuck at the moment. */
export function isBankDown(status: BankStatusType | undefined): boolean {
  return status === 'LOW_SUCCESS_RATE' || status === 'MEDIUM_SUCCESS_RATE';
}
