import type { BankStatusType } from '@/network/wire/dataSync';
import { ownEntry } from '@/platform/json';
import { fetchMaximumAmountAllowedConfig } from '@/platform/remoteConfig/getters';

/** Merchant category of a person. */
export const P2P_MCC = '0000';

/** Whether a merchant category is one that takes no credit cards; a person is none. */
export function checkIfRiskyMcc(mcc: string): boolean {
  const { mccNotAcceptingCC } = fetchMaximumAmountAllowedConfig();
  return (ownEntry(mccNotAcceptingCC ?? {}, mcc) ?? P2P_MCC) !== P2P_MCC;
}

/** Whether money sent to the payee's bank may get stuck. */
export function isBankDown(status: BankStatusType | undefined): boolean {
  return status === 'LOW_SUCCESS_RATE' || status === 'MEDIUM_SUCCESS_RATE';
}
