import type { DataSyncRequest } from '@/network/wire/dataSync';
import { clientAction } from '@/serverPages/actions/errorScreens/errorScreenActions';

type LedgerRequest = DataSyncRequest<'KVUPI__TRANSACTION'>;

/** The action for a call that only requests data for the app's stores. */
export const dataSyncRequestAction = clientAction('SYNC_DATA_REQUEST');

/**
 * Requests transactions after the given time, with the oldest first. Without a time, it requests
 * the newest ones.
 */
export function createRecentTxnRequestContext(limit: number, after?: number | null) {
  return [
    ledgerRequest({
      ...(after && { fromTimestampMilli: after }),
      orderBy: 'ASC',
      limit,
      policy: 'FRESH',
    }),
  ];
}

/** Requests transactions before the given time, with the newest first. */
export function createPaginationRequestContext(before: number | null | undefined, limit: number) {
  return [
    ledgerRequest({
      ...(before && { toTimestampMilli: before }),
      orderBy: 'DESC',
      limit,
      policy: 'FRESH',
    }),
  ];
}

/** Requests the current state of these transactions. */
export function creatPendingTxnRequestContext(transactionIds: string[], limit: number) {
  return ledgerRequest({ transactionIds, limit, policy: 'RECONCILIATION' });
}

function ledgerRequest(fields: Omit<LedgerRequest, 'type' | 'from'>): LedgerRequest {
  // `from` tells the server which kind of client sends the request.
  return { type: 'KVUPI__TRANSACTION', from: 'APP', ...fields };
}
