import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import { getBottomTabConfig } from '@/navigation/bottomTabConfig';
import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { getUPILiteAccountDataRequest } from '@/npci/upiLite';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { fetchDataStoresToSync, fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { callService } from '@/platform/services/callService';
import { dispatch } from '@/platform/storeRef';
import { getIntentDataRequest, setHomeQrIntentContext } from './HomeIntentSlice';
import { creatPendingTxnRequestContext } from './ledgerRequests';
import type { PageAddress } from './PageAddress';
import { checkIfRiskyMcc } from './payeeRules';
import { checkIfUrlIsTxnUrl, getTxnIdFromTxnUrl, ledgerPageUrl } from './transactionAddress';

/** What the app's stores want to know beside the page. */
export async function dataSyncRequestsOf(
  { pageUri, path }: PageAddress,
  asked: readonly (DataSyncRequest | null | undefined)[] = [],
): Promise<DataSyncRequest[]> {
  const requests = [
    ...asked,
    ...(await requestsOfStores(path)),
    ...getUPILiteAccountDataRequest(pageUri),
    ...getIntentDataRequest(pageUri),
    ...pendingTransactionRequest(pageUri),
  ];
  return requests.filter((request) => request != null);
}

async function requestsOfStores(path: string): Promise<readonly DataSyncRequest[]> {
  const types = ownEntry(fetchDataStoresToSync(), path);
  try {
    return (types && (await callService('prepareDataSyncRequests', types))) ?? [];
  } catch {
    // The page is worth having without them.
    return [];
  }
}

/** The page of a transaction brings the ledger up to date, where the app shows a ledger. */
function pendingTransactionRequest(pageUri: string): DataSyncRequest[] {
  const transactionId = getTxnIdFromTxnUrl(pageUri);
  const isWanted =
    transactionId &&
    checkIfUrlIsTxnUrl(pageUri, fetchTxnLedgerUpdateConfig().excludedSourceValues) &&
    getBottomTabConfig().items.some(({ initialUrl }) => initialUrl === ledgerPageUrl);
  return isWanted ? [creatPendingTxnRequestContext([transactionId], 1)] : [];
}

/** Keeps what came beside a page, each part in its own store. */
export function storePageData(responses: readonly DataSyncResponse[]): void {
  const keepsPayee = mayKeepPayee(responses);
  for (const response of responses) {
    if (response.type === 'KVUPI__USER_INTENT') {
      // Only pages bring it: in an action's answer it means nothing.
      keepIntent(response.recentUserIntent);
    } else if (keepsPayee || !aboutPayee.has(response.type)) {
      unawaited(() => handleDataSyncResponse(response));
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
