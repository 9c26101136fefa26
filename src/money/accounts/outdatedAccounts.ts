import type { Middleware } from '@reduxjs/toolkit';
import { Aapi } from '@/network/client/Aapi';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import { clearDataStores } from '@/serverPages/actions/serverCalls';

/** The running calls by their ids, with the stores that were cleared since each was sent. */
const runningCalls = new Map<string, Set<DataSyncType>>();

/** What running calls still bring for this store is older than its clearing, and will be dropped. */
export function outdateAccounts(type: DataSyncType): void {
  runningCalls.forEach((cleared) => cleared.add(type));
}

const { fetchPage, apiCall } = Aapi.endpoints;

/**
 * Takes bank accounts out of pages and answers that were asked for before the accounts were cleared:
 * they may name one that the user has removed since. Until the call that removes it has ended, the
 * server may still name it. So the accounts are cleared again then, before the call's own answer
 * brings new ones.
 */
export const outdatedAccountsMiddleware: Middleware = () => (next) => (action) => {
  if (fetchPage.matchPending(action) || apiCall.matchPending(action)) {
    runningCalls.set(action.meta.requestId, new Set());
    return next(action);
  }
  const hasSucceeded = fetchPage.matchFulfilled(action) || apiCall.matchFulfilled(action);
  if (!hasSucceeded && !fetchPage.matchRejected(action) && !apiCall.matchRejected(action)) {
    return next(action);
  }
  const { requestId, arg } = action.meta;
  const cleared = runningCalls.get(requestId);
  runningCalls.delete(requestId);
  if ('clearedStores' in arg.originalArgs) {
    clearDataStores(arg.originalArgs.clearedStores);
  }
  return next(
    hasSucceeded && cleared?.size
      ? { ...action, payload: withoutData(action.payload, cleared) }
      : action,
  );
};

function withoutData(
  envelope: ResponseEnvelope<{ dataSyncResponses?: readonly DataSyncResponse[] }>,
  cleared: ReadonlySet<DataSyncType>,
) {
  const { RESPONSE } = envelope ?? {};
  const responses = RESPONSE && dataSyncResponsesIn(RESPONSE);
  return responses
    ? {
        ...envelope,
        RESPONSE: {
          ...RESPONSE,
          dataSyncResponses: responses.filter(({ type }) => !cleared.has(type)),
        },
      }
    : envelope;
}
