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
  /** Brings the query library along, so it is called on first use. */
  loadRows: () => Promise<KeyedRows<Entry>>;
  /** Tells of a table that fails … */
  failureEvent: 'MOBILE_TO_VPA_DB_FAILURE' | 'PAYEE_DETAILS_DB_FAILURE';
  dbType?: string;
  /** … and what it says of an entry that couldn't be written. */
  writeFailure: string;
}

/**
 * Entries in memory above a table with one row for each key. Memory changes at once and its table
 * follows: where that fails, the app goes on with what it has learnt until it ends.
 */
export interface KeyedStore<Entry> extends Pick<KeyedStoreSetup<Entry>, 'loadRows'> {
  memory: EntryCache<Entry>;
  /** The entry in memory, else that of the table. One that isn't usable counts as none. */
  read: (key: string, isUsable?: (entry: Entry) => boolean) => Promise<Entry | undefined>;
  write: (entry: Entry) => Promise<unknown>;
  /** Changes an entry where there is one. Without a text for the event a failure goes unreported. */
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
