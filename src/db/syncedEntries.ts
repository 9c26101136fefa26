import { type AnalyticsSink, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import { errorText, withDefaults } from '@/platform/json';
import { watchForReset } from '@/session/session';
import { database, type DatabaseWriter } from './database';

/** The app stores these with an entry to know when to ask the server for it again. */
export interface SyncedEntry {
  /** The server's digest of the content. */
  digest: string;
  /**
   * When the server last confirmed the content, in epoch milliseconds. The lifetimes start then.
   */
  lastUpdatedAt: number;
  /** After this many milliseconds, the app should ask for the entry again. */
  softTTL: number;
  /** After this many milliseconds, the app must ask for the entry before using it. */
  hardTTL: number;
}

/** The digest and the lifetimes of an entry, as an answer or a row contains them. */
export const syncStateOf = (
  source: { digest?: string; softTTL?: number; hardTTL?: number },
  lastUpdatedAt: number,
): SyncedEntry => ({
  ...withDefaults(source, { digest: '', softTTL: 0, hardTTL: 0 }),
  lastUpdatedAt,
});

/**
 * Whether an entry should be requested again, and whether it must be. Without lifetimes, it is
 * stale at once.
 */
export function GetDataSyncRequestStates(
  entry: Pick<SyncedEntry, 'lastUpdatedAt'> & { softTTL?: number | null; hardTTL?: number | null },
) {
  const isPast = (lifetime: number | null | undefined) =>
    entry.lastUpdatedAt + (lifetime ?? 0) < now();
  const shouldSyncMandatory = isPast(entry.hardTTL);
  return { shouldSync: shouldSyncMandatory || isPast(entry.softTTL), shouldSyncMandatory };
}

/** The entries of a table in memory, by their key. The table keeps them for the next start. */
export interface EntryCache<Entry> {
  read: (key: string) => Entry | undefined;
  /**
   * All entries, in the order in which their keys were added. Replacing an entry doesn't move it.
   */
  readAll: () => Entry[];
  write: (entry: Entry) => void;
  /** Changes some fields of an entry, if it is in memory. */
  change: (key: string, fields: Partial<Entry>) => void;
  delete: (key: string) => void;
  clear: () => void;
  /**
   * Returns the entry in memory, or else the one that `load` finds in the table. If anything
   * changes in memory during the read, the row may be outdated, so the read starts again.
   */
  readThrough: (key: string, load: () => Promise<Entry | undefined>) => Promise<Entry | undefined>;
  /**
   * Returns all entries in memory, or else all that `load` finds in the table. Memory therefore has
   * to contain either all entries or none.
   */
  readAllThrough: (load: () => Promise<readonly Entry[]>) => Promise<Entry[]>;
}

export function createEntryCache<Entry>(keyOf: (entry: Entry) => string): EntryCache<Entry> {
  const entries = new Map<string, Entry>();
  /** The number of changes so far. Entries that are read from the table don't count. */
  let changes = 0;

  const hold = (entry: Entry) => void entries.set(keyOf(entry), entry);

  /** Looks in memory, then in the table. Starts again if anything has changed during the read. */
  async function findOrLoad<Found>(
    find: () => Found | undefined,
    load: () => Promise<readonly Entry[]>,
  ): Promise<Found | undefined> {
    for (;;) {
      const found = find();
      if (found !== undefined) {
        return found;
      }
      const before = changes;
      const loaded = await load();
      if (changes === before) {
        loaded.forEach(hold);
        return find();
      }
    }
  }

  const read = (key: string) => entries.get(key);
  const readAll = () => [...entries.values()];
  return {
    read,
    readAll,
    write: (entry) => {
      changes += 1;
      hold(entry);
    },
    change: (key, fields) => {
      // The row in the table may have changed, even if the entry isn't in memory yet.
      changes += 1;
      const held = entries.get(key);
      if (held) {
        hold({ ...held, ...fields });
      }
    },
    delete: (key) => {
      changes += 1;
      entries.delete(key);
    },
    clear: () => {
      changes += 1;
      entries.clear();
    },
    readThrough: (key, load) =>
      findOrLoad(
        () => read(key),
        async () => {
          const loaded = await load();
          return loaded === undefined ? [] : [loaded];
        },
      ),
    readAllThrough: async (load) =>
      (await findOrLoad(() => (entries.size > 0 ? readAll() : undefined), load)) ?? [],
  };
}

/**
 * Stores data about the current user. If the user leaves before the write has its turn, nothing is
 * written and the result is `undefined`, because the tables then belong to the next user.
 */
export function writeForUser<Result>(
  body: (db: DatabaseWriter) => Promise<Result>,
): Promise<Result | undefined> {
  const wasReset = watchForReset();
  return database.write(async (db) => (wasReset() ? undefined : body(db)));
}

/** Reports an event about data that is synced with the server. */
export function reportDataSync(
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[] = ['Vurorov', 'Relic'],
): void {
  reportEvent('DATA_SYNC_EVENT', EVENT_TYPE[eventName], sinks, params);
}

/**
 * Returns the result of work on a table. A failure is reported and gives `undefined`, so that the
 * caller can go on.
 */
export async function orReport<Result>(
  work: Promise<Result>,
  eventName: keyof typeof EVENT_TYPE,
  params: { customMsg: string; dbType?: string },
  sinks?: readonly AnalyticsSink[],
): Promise<Result | undefined> {
  try {
    return await work;
  } catch (error) {
    reportDataSync(eventName, { error: errorText(error), ...params }, sinks);
    return undefined;
  }
}
