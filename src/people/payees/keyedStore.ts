import { database } from '@/db/database';
import {
  createEntryCache,
  orReport,
  writeForUser,
  type EntryCache,
  type SyncedEntry,
} from '@/db/syncedEntries';
import type { KeyedRows } from './payeeRows';

interface KeyedStoreSetup<Entry> {
  keyOf: (entry: Entry) => string;
  /** Also loads the query library, so it is not called before the table is needed. */
  loadRows: () => Promise<KeyedRows<Entry>>;
  /** The event that reports a failure of the table. */
  failureEvent: 'MOBILE_TO_VPA_DB_FAILURE' | 'PAYEE_DETAILS_DB_FAILURE';
  dbType?: string;
  /** The message in that event if an entry couldn't be written. */
  writeFailure: string;
}

/**
 * Entries in memory, which are also stored in a table with one row for each key. A change is made
 * in memory at once, and then in the table. If the table fails, the app continues with the entries
 * in memory until it ends.
 */
export interface KeyedStore<Entry> extends Pick<KeyedStoreSetup<Entry>, 'loadRows'> {
  memory: EntryCache<Entry>;
  /** Reads an entry from memory, or else from the table. An unusable entry counts as missing. */
  read: (key: string, isUsable?: (entry: Entry) => boolean) => Promise<Entry | undefined>;
  write: (entry: Entry) => Promise<unknown>;
  /** Changes an entry if it exists. Without the message `failure`, a failure isn't reported. */
  change: (key: string, fields: Partial<Entry>, failure?: string) => Promise<unknown>;
}

export function createKeyedStore<Entry extends SyncedEntry>({
  keyOf,
  loadRows,
  failureEvent,
  dbType,
  writeFailure,
}: KeyedStoreSetup<Entry>): KeyedStore<Entry> {
  const memory = createEntryCache(keyOf);
  const attempt = <Result>(work: Promise<Result>, customMsg: string) =>
    orReport(work, failureEvent, { customMsg, ...(dbType && { dbType }) });

  return {
    loadRows,
    memory,
    async read(key, isUsable = () => true) {
      const found = await memory.readThrough(key, async () => {
        const row = database.read(async (db) => (await loadRows()).find(db, key));
        const entry = await attempt(row, 'Failed to Read From DB');
        return entry && isUsable(entry) ? entry : undefined;
      });
      return found && isUsable(found) ? found : undefined;
    },
    write(entry) {
      memory.write(entry);
      const written = writeForUser(async (db) => (await loadRows()).put(db, entry));
      return attempt(written, writeFailure);
    },
    change(key, fields, failure) {
      memory.change(key, fields);
      const written = writeForUser(async (db) => (await loadRows()).change(db, key, fields));
      return failure ? attempt(written, failure) : written.catch(() => undefined);
    },
  };
}
