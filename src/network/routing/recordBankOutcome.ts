import type { Action } from '@/network/wire/Action';
import { updateErrorInCurrentSession } from '@/npci/CLContextSlice';
import { startService } from '@/platform/services/startService';
import { currentState, dispatch } from '@/platform/store/storeRef';

/** Remembers how the paying account fared: the next payment chooses its account by it. */
export function recordBankOutcome(action: Action | undefined): void {
  const paying = currentState()?.CLStore.txnContextInfo;
  if (!paying) {
    return;
  }
  const { bankUniqueId } = paying;
  switch (action?.params?.transactionstatus) {
    case 'SUCCESS':
      startService('updateLastUsedBankDetails', paying);
      break;
    case 'ERROR':
    case 'FAILED':
      dispatch(updateErrorInCurrentSession({ [bankUniqueId]: bankUniqueId }));
      break;
  }
}
