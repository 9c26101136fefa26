/** Addresses of the pages that show one transaction, or the whole history. */
export const txnDetailUrl = '/txn/details_v3';
export const txnDetailUrl2 = '/txn/details_v2';
export const ledgerPageUrl = '/txn/history_v3';

// What their queries name: the transaction, and where the page was opened from.
export const TRANSACTION_ID = 'transactionId';
export const UPI_REQUEST_ID = 'upiRequestId';
export const SOURCE_CONTEXT = 'source';
export const TRANSACTION = 'TRANSACTION';

/**
 * Whether the address may ask for a pending transaction's state: not that of a transaction's page
 * that was opened from one of the excluded sources.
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

/** The transaction that an address names, by either id; an empty text for none. */
export function getTxnIdFromTxnUrl(address: string): string {
  const [, query = ''] = address.split('?');
  const ids = pairsIn(query).filter(([name]) => name === TRANSACTION_ID || name === UPI_REQUEST_ID);
  return ids.at(-1)?.[1] ?? '';
}

function pairsIn(query: string): string[][] {
  return query.split('&').map((pair) => pair.split('='));
}
