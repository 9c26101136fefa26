import type { DataSyncRequest } from '@/network/wire/dataSync';
import { clientAction } from '@/serverPages/actions/errorScreens/errorScreenActions';

type LedgerRequest = DataSyncRequest<'KVUPI__TRANSACTION'>;

/** Carries requests to the server when there is nothing else to ask of it. */
export const dataSyncRequestAction = clientAction('SYNC_DATA_REQUEST');

/** Asks for transactions after the given time, the oldest first; without one for the newest. */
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

/** Asks for transactions before the given time, the newest first. */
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

/** Asks for the present state of given transactions. */
export function creatPendingTxnRequestContext(transactionIds: string[], limit: number) {
  return ledgerRequest({ transactionIds, limit, policy: 'RECONCILIATION' });
}

function ledgerRequest(fields: Omit<LedgerRequest, 'type' | 'from'>): LedgerRequest {
  // The kind of client that asks.
  return { type: 'KVUPI__TRANSACTION', from: 'APP', ...fields };
}
