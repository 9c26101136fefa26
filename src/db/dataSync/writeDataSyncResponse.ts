import { DataSyncType } from '@/network/vocabulary/DataSyncType';
import type { DataSyncResponse } from '@/network/wire/DataSyncResponse';
import { unawaited } from '@/platform/async/unawaited';
import { ownEntry } from '@/platform/json/ownEntry';
import { reportMissing } from '@/platform/services/reportMissing';
import { dataSyncWriters } from './dataSyncWriters';

/** Hands data to its store. Nobody waits for that; a store reports its own failures. */
export function writeDataSyncResponse(response: DataSyncResponse): void {
  const { type } = response;
  const write = dataSyncWriters.find(type) as ((data: DataSyncResponse) => unknown) | undefined;
  if (write) {
    unawaited(() => write(response));
  } else if (ownEntry(DataSyncType, type)) {
    reportMissing({ dataSyncType: type });
  }
}
