/*
 * Gathers the data requests that travel with a page request: the caller's own, those of the stores
 * configured for the path, and those derived from the page's URL. The sources are joined in that
 * order and nothing removes duplicates.
 */
import { creatPendingTxnRequestContext } from '@/history/creatPendingTxnRequestContext';
import {
  checkIfUrlIsTxnUrl,
  getTxnIdFromTxnUrl,
  ledgerPageUrl,
} from '@/history/transactionAddress';
import { getBottomTabConfig } from '@/navigation/bottomTabConfig';
import type { DataSyncRequest } from '@/network/wire/DataSyncRequest';
import { getUPILiteAccountDataRequest } from '@/npci/upiLiteRules';
import { ownEntry } from '@/platform/json/ownEntry';
import { fetchDataStoresToSync, fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { callService } from '@/platform/services/callService';
import { getIntentDataRequest } from '@/scan/getIntentDataRequest';
import type { PageAddress } from './PageAddress';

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
  // Callers may pass null or undefined among their requests; both are dropped here.
  return requests.filter((request) => request != null);
}

async function requestsOfStores(path: string): Promise<readonly DataSyncRequest[]> {
  // The configuration is keyed by the bare path, without a query. A path with no entry asks the
  // service nothing and gives an empty list.
  const types = ownEntry(fetchDataStoresToSync(), path);
  try {
    // The await has to stay inside the try: a promise returned without it would reject past the
    // catch and fail the whole list.
    return (types && (await callService('prepareDataSyncRequests', types))) ?? [];
  } catch {
    // The page is worth having without them.
    return [];
  }
}

/** The page of a transaction brings the ledger up to date, where the app shows a ledger. */
function pendingTransactionRequest(pageUri: string): DataSyncRequest[] {
  const transactionId = getTxnIdFromTxnUrl(pageUri);
  // All three must hold: the URL yields a transaction id, it counts as a transaction URL under the
  // configured exclusions, and some bottom tab starts at the ledger page.
  const isWanted =
    transactionId &&
    checkIfUrlIsTxnUrl(pageUri, fetchTxnLedgerUpdateConfig().excludedSourceValues) &&
    getBottomTabConfig().items.some(({ initialUrl }) => initialUrl === ledgerPageUrl);
  return isWanted ? [creatPendingTxnRequestContext([transactionId], 1)] : [];
}
