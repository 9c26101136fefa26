import type { DataSyncResponse } from '@/network/wire/DataSyncResponse';
import { listOf } from '@/platform/json/listOf';

/** What an answer brings for the app's own stores; nothing when it has no list of that. */
export function dataSyncResponsesIn(answer: {
  dataSyncResponses?: readonly DataSyncResponse[];
}): DataSyncResponse[] | undefined {
  return Array.isArray(answer.dataSyncResponses)
    ? // An entry that names no store is of no use to any.
      listOf(answer.dataSyncResponses).filter(({ type }) => Boolean(type))
    : undefined;
}
