// The paths of the pages that show one transaction, and of the transaction history.
export const txnDetailUrl = '/txn/details_v3';
export const txnDetailUrl2 = '/txn/details_v2';
export const ledgerPageUrl = '/txn/history_v3';

// Names and values in the queries of these pages. They name the transaction, and also the place
// from which the page was opened.
export const TRANSACTION_ID = 'transactionId';
export const UPI_REQUEST_ID = 'upiRequestId';
export const SOURCE_CONTEXT = 'source';
export const TRANSACTION = 'TRANSACTION';

/**
 * Whether the fetch of this address may also request the state of a pending transaction. This is
 * `false` only for the page of a transaction that was opened from one of the excluded sources.
 */
export function checkIfUrlIsTxnUrl(
  address: string,
  excludedSources: readonly string[] = [],
): boolean {
  const query = address.includes('?') ? address.slice(address.indexOf('?') + 1) : '';
  const isDetailPage = [txnDetailUrl, txnDetailUrl2].some((path) => address.startsWith(path));
  return !(
    isDetailPage &&
    pairsIn(query).some(
      ([name, value]) =>
        name === SOURCE_CONTEXT &&
        value &&
        value !== TRANSACTION &&
        value !== UPI_REQUEST_ID &&
        excludedSources.includes(value),
    )
  );
}

/**
 * Finds the id of the transaction in an address, which can be either of two query parameters.
 * Returns an empty text if there is none.
 */
export function getTxnIdFromTxnUrl(address: string): string {
  const [, query = ''] = address.split('?');
  const ids = pairsIn(query).filter(([name]) => name === TRANSACTION_ID || name === UPI_REQUEST_ID);
  return ids.at(-1)?.[1] ?? '';
}

function pairsIn(query: string): string[][] {
  return query.split('&').map((pair) => pair.split('='));
}
