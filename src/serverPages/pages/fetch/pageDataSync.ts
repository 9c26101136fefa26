import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import { getBottomTabConfig } from '@/navigation/bottomTabConfig';
import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { getUPILiteAccountDataRequest } from '@/npci/upiLite';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { fetchDataStoresToSync, fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { checkIfRiskyMcc } from '@/platform/remoteConfig/merchantCategory';
import { dispatch } from '@/platform/storeRef';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { getIntentDataRequest, setHomeQrIntentContext } from './HomeIntentSlice';
import { creatPendingTxnRequestContext } from './ledgerRequests';
import type { PageAddress } from './PageAddress';
import { checkIfUrlIsTxnUrl, getTxnIdFromTxnUrl, ledgerPageUrl } from './transactionAddress';

/** Lists the data that is requested for the app's own stores, together with this page. */
export async function dataSyncRequestsOf(
  { pageUri, path }: PageAddress,
  requested: readonly (DataSyncRequest | null | undefined)[] = [],
): Promise<DataSyncRequest[]> {
  const requests = [
    ...requested,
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
    return (types && (await makeUpcall('prepareDataSyncRequests', types))) ?? [];
  } catch {
    // The page itself can still be fetched without this data.
    return [];
  }
}

/**
 * Requests the current state of the transaction that the address names. This keeps the ledger up to
 * date, and is only needed if one of the bottom tabs is the ledger.
 */
function pendingTransactionRequest(pageUri: string): DataSyncRequest[] {
  const transactionId = getTxnIdFromTxnUrl(pageUri);
  const isWanted =
    transactionId &&
    checkIfUrlIsTxnUrl(pageUri, fetchTxnLedgerUpdateConfig().excludedSourceValues) &&
    getBottomTabConfig().items.some(({ initialUrl }) => initialUrl === ledgerPageUrl);
  return isWanted ? [creatPendingTxnRequestContext([transactionId], 1)] : [];
}

/** Writes the data that came with a page into the app's stores. */
export function storePageData(responses: readonly DataSyncResponse[]): void {
  const keepsPayee = mayKeepPayee(responses);
  for (const response of responses) {
    if (response.type === 'KVUPI__USER_INTENT') {
      // This is handled here and not by a data-sync writer, because it only counts if it comes with
      // a page. In the answer to an action, it is ignored.
      keepIntent(response.recentUserIntent);
    } else if (keepsPayee || !payeeDataTypes.has(response.type)) {
      unawaited(() => handleDataSyncResponse(response));
    }
  }
}

function keepIntent(intent: string | undefined): void {
  if (intent) {
    dispatch(setHomeQrIntentContext(intent));
  }
}

const payeeDataTypes = new Set(['KVUPI__PAYEE_DETAILS_STATIC', 'KVUPI__PAYEE_DETAILS_DYNAMIC']);

/**
 * Whether data about a payee may be stored. It is not stored for a payee who takes no credit cards,
 * so it is requested again each time.
 */
function mayKeepPayee(responses: readonly DataSyncResponse[]): boolean {
  const payee = responses.findLast((response) => response.type === 'KVUPI__PAYEE_DETAILS_STATIC');
  return !payee || !checkIfRiskyMcc(payee.mcc ?? '0000');
}
