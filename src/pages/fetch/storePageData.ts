import { writeDataSyncResponse } from '@/db/dataSync/writeDataSyncResponse';
import type { DataSyncResponse } from '@/network/wire/DataSyncResponse';
import { checkIfRiskyMcc } from '@/payments/checkIfRiskyMcc';
import { dispatch } from '@/platform/store/storeRef';
import { setHomeQrIntentContext } from '@/scan/HomeIntentSlice';

/** Keeps what came beside a page, each part in its own store. */
export function storePageData(responses: readonly DataSyncResponse[]): void {
  const keepsPayee = mayKeepPayee(responses);
  for (const response of responses) {
    if (response.type === 'KVUPI__USER_INTENT') {
      // Only pages bring it: in an action's answer it means nothing.
      keepIntent(response.recentUserIntent);
    } else if (keepsPayee || !aboutPayee.has(response.type)) {
      writeDataSyncResponse(response);
    }
  }
}

function keepIntent(intent: string | undefined): void {
  if (intent) {
    dispatch(setHomeQrIntentContext(intent));
  }
}

const aboutPayee = new Set(['KVUPI__PAYEE_DETAILS_STATIC', 'KVUPI__PAYEE_DETAILS_DYNAMIC']);

/** A payee who takes no credit cards is asked for anew each time. */
function mayKeepPayee(responses: readonly DataSyncResponse[]): boolean {
  const payee = responses.findLast((response) => response.type === 'KVUPI__PAYEE_DETAILS_STATIC');
  return !payee || !checkIfRiskyMcc(payee.mcc ?? '0000');
}
