import { database } from '@/db/database';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { limitWait } from '@/platform/async';
import { whenInState } from '@/platform/storeRef';
import { askBackend } from '@/serverPages/actions/askBackend';
import { dataSyncRequestAction } from '@/serverPages/pages/fetch/ledgerRequests';
import { watchForReset } from '@/session/session';

export type LedgerAnswer = DataSyncResponse<'KVUPI__TRANSACTION'>;

/** A call with all its retries takes less time than this. */
const LONGEST_CALL_MS = 60_000;
const LONGEST_WRITE_MS = 10_000;

/**
 * Requests payments from the server, and returns its answer once they are stored and the lists that
 * follow the table show them. Returns undefined after a failure, or if the user has left.
 */
export async function askForPayments(
  requests: readonly DataSyncRequest[],
): Promise<LedgerAnswer | undefined> {
  const hasUserLeft = watchForReset();
  try {
    const outcome = await limitWait(
      askBackend(dataSyncRequestAction, undefined, requests),
      LONGEST_CALL_MS,
    );
    const response = outcome?.data?.RESPONSE;
    const answer = response?.actionSuccess
      ? dataSyncResponsesIn(response)?.find(({ type }) => type === 'KVUPI__TRANSACTION')
      : undefined;
    await limitWait(whenInState(areWritesDone), LONGEST_WRITE_MS);
    // Reads run one after the other. When this one ends, the lists have read the new rows, too.
    await database.read(async () => undefined);
    return hasUserLeft() ? undefined : (answer as LedgerAnswer | undefined);
  } catch {
    return undefined;
  }
}

type State = Parameters<Parameters<typeof whenInState>[0]>[0];

const areWritesDone = ({ TxnLedger: { txnDBWritestatus, newTxnDBWritestatus } }: State) =>
  txnDBWritestatus || newTxnDBWritestatus ? undefined : true;
