import type { Middleware } from '@reduxjs/toolkit';
import { Aapi } from '@/network/client/Aapi';
import { dataSyncResponsesIn } from '@/network/routing/Answer';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';

/** The running calls by their ids, with the stores that were cleared since each was sent. */
const runningCalls = new Map<string, Set<DataSyncType>>();

/** What running calls still bring for this store is older than its clearing, and will be dropped. */
export function outdateAccounts(type: DataSyncType): void {
  runningCalls.forEach((cleared) => cleared.add(type));
}

const { fetchPage, apiCall } = Aapi.endpoints;

/**
 * Takes bank accounts out of pages and answers that were asked for before the accounts were cleared:
 * they may name one that the user has removed since.
 */
export const outdatedAccountsMiddleware: Middleware = () => (next) => (action) => {
  if (fetchPage.matchPending(action) || apiCall.matchPending(action)) {
    runningCalls.set(action.meta.requestId, new Set());
  } else if (fetchPage.matchRejected(action) || apiCall.matchRejected(action)) {
    runningCalls.delete(action.meta.requestId);
  } else if (fetchPage.matchFulfilled(action) || apiCall.matchFulfilled(action)) {
    const cleared = runningCalls.get(action.meta.requestId);
    runningCalls.delete(action.meta.requestId);
    if (cleared?.size) {
      return next({ ...action, payload: withoutData(action.payload, cleared) });
    }
  }
  return next(action);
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
