import type { DataSyncRequest } from '@/network/wire/DataSyncRequest';

/** Tells the server which kind of client asks for transactions. */
const CLIENT_KIND = 'APP';

/** Asks for the present state of given transactions. */
export function creatPendingTxnRequestContext(
  transactionIds: string[],
  limit: number,
): DataSyncRequest<'KVUPI__TRANSACTION'> {
  return {
    type: 'KVUPI__TRANSACTION',
    transactionIds,
    limit,
    policy: 'RECONCILIATION',
    from: CLIENT_KIND,
  };
}
