import { ownEntry } from '@/platform/json';
import { fetchMaximumAmountAllowedConfig } from './getters';

/** The merchant category code (MCC) that stands for a person. */
export const P2P_MCC = '0000';

/** Whether merchants of this category take no credit cards. `false` for people. */
export function checkIfRiskyMcc(mcc: string): boolean {
  const { mccNotAcceptingCC } = fetchMaximumAmountAllowedConfig();
  return (ownEntry(mccNotAcceptingCC ?? {}, mcc) ?? P2P_MCC) !== P2P_MCC;
}
