import { EventManager, type AnalyticsSink } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import { errorText, withDefaults } from '@/platform/json';
import { watchForReset } from '@/session/session';
import { database, type DatabaseWriter } from './database';

/** What the app keeps of an entry beside its content, to tell when the server should be asked. */
export interface SyncedEntry {
  /** The server's digest of the content. */
  digest: string;
  /** When the server last confirmed it, in epoch milliseconds. The lifetimes count from here. */
  lastUpdatedAt: number;
  /** Milliseconds after which the entry should be asked for again … */
  softTTL: number;
  /** … and after which it must be. */
  hardTTL: number;
}

/** How current the entry is that an answer or a row brings. */
export const syncStateOf = (
  source: { digest?: string; softTTL?: number; hardTTL?: number },
  lastUpdatedAt: number,
): SyncedEntry => ({
  ...withDefaults(source, { digest: '', softTTL: 0, hardTTL: 0 }),
  lastUpdatedAt,
});

/** Whether an entry is to be asked for again. One without lifetimes is stale at once. */
export function GetDataSyncRequestStates(
  entry: Pick<SyncedEntry, 'lastUpdatedAt'> & { softTTL?: number | null; hardTTL?: number | null },
) {
  const isPast = (lifetime: number | null | undefined) =>
    entry.lastUpdatedAt + (lifetime ?? 0) < now();
  const shouldSyncMandatory = isPast(entry.hardTTL);
  return { shouldSync: shouldSyncMandatory || isPast(entry.softTTL), shouldSyncMandatory };
}

/** Entries in memory by their key, above a table that holds them for the next start. */
export interface EntryCache<Entry> {
  read: (key: string) => Entry | undefined;
  /** In the order in which their keys first came; a rewritten key keeps its place. */
  readAll: () => Entry[];
  write: (entry: Entry) => void;
  /** Puts a changed copy in the place of an entry, if there is one. */
  change: (key: string, fields: Partial<Entry>) => void;
  delete: (key: string) => void;
  clear: () => void;
  /**
   * The entry in memory, else the one that `load` finds in the table. What changes here meanwhile is
   * newer than what was read, so the read begins anew.
   */
  readThrough: (key: string, load: () => Promise<Entry | undefined>) => Promise<Entry | undefined>;
  /** All entries in memory, else all of the table. So memory holds either all of them or none. */
  readAllThrough: (load: () => Promise<readonly Entry[]>) => Promise<Entry[]>;
}

export function createEntryCache<Entry>(keyOf: (entry: Entry) => string): EntryCache<Entry> {
  const entries = new Map<string, Entry>();
  /** How often anything has changed. What a read finds in the table is no change. */
  let changes = 0;

  const hold = (entry: Entry) => void entries.set(keyOf(entry), entry);

  /** Looks in memory, then in the table, until nothing has changed in between. */
  async function through<Found>(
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
      // The row may change where memory holds nothing yet.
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
      through(
        () => read(key),
        async () => {
          const loaded = await load();
          return loaded === undefined ? [] : [loaded];
        },
      ),
    readAllThrough: async (load) =>
      (await through(() => (entries.size > 0 ? readAll() : undefined), load)) ?? [],
  };
}

/**
 * Keeps what was learnt of the user who is signed in now. Once they have left, nothing is written and
 * there is no result: the tables are the next user's by then.
 */
export function writeForUser<Result>(
  body: (db: DatabaseWriter) => Promise<Result>,
): Promise<Result | undefined> {
  const wasReset = watchForReset();
  return database.write(async (db) => (wasReset() ? undefined : body(db)));
}

/** Reports how a store fares with the data that it keeps in step with the server. */
export function reportDataSync(
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[] = ['Vurorov', 'Relic'],
): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.DATA_SYNC_EVENT,
      eventName: EVENT_TYPE[eventName],
      params,
    },
    sinks,
  );
}

/** Reports work on a table that fails. It costs its result, not its caller. */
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
