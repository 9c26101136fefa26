import type { Middleware } from '@reduxjs/toolkit';
import { Aapi } from '@/network/client/Aapi';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import { clearDataStores } from '@/serverPages/actions/serverCalls';

/** The ids of the running calls, each with the stores that were cleared since the call was sent. */
const runningCalls = new Map<string, Set<DataSyncType>>();

/**
 * Call this when a store is cleared. The accounts that running calls bring for it are then dropped.
 */
export function dropAccountsOfRunningCalls(type: DataSyncType): void {
  runningCalls.forEach((cleared) => cleared.add(type));
}

const { fetchPage, apiCall } = Aapi.endpoints;

/**
 * Drops bank accounts from pages and answers that were requested before the accounts were cleared.
 * They may contain an account that the user has removed since.
 *
 * The server may name that account until the call that removes it has ended. So the accounts are
 * cleared again at that point, before the call's own answer brings new ones.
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
