import { ownEntry } from '@/platform/json/ownEntry';
import { fetchMaximumAmountAllowedConfig } from '@/platform/remoteConfig/getters';

/** Whether a merchant category is one that takes no credit cards; "0000" is a person. */
export function checkIfRiskyMcc(mcc: string): boolean {
  const { mccNotAcceptingCC } = fetchMaximumAmountAllowedConfig();
  return (ownEntry(mccNotAcceptingCC ?? {}, mcc) ?? '0000') !== '0000';
}
