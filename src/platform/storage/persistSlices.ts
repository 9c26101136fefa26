import { createAction, type Reducer, type UnknownAction } from '@reduxjs/toolkit';
import { parseOr } from '@/platform/json';
import { keyValueStore } from './keyValueStore';

/** The slices of the state that outlive the process, and the keys under which they are stored. */
export const sliceRecords = {
  UPILiteStore: 'persistConfig:UPILiteStore',
  ChooseToPay: 'persistConfig:ChooseToPay',
  TxnLedger: 'persistConfig:TxnLedger',
  ContactSync: 'persistConfig:ContactSync',
  homepageCache: 'homepageCachePersistConfig',
  homeIntent: 'homeIntentSliceConfig',
  RecentPayees: 'recentPayeesPersistConfig',
} as const;

type Fields = Record<string, unknown>;

interface PersistedStore<State> {
  getState: () => State;
  dispatch: (action: UnknownAction) => unknown;
  subscribe: (listener: () => void) => unknown;
}

export interface Persistor<Slice = keyof typeof sliceRecords> {
  /**
   * Waits until the slice holds what was stored. Fails if that can't be read, and the next call
   * tries again.
   */
  whenRestored: (slice: Slice) => Promise<void>;
  isRestored: (slice: Slice) => boolean;
}

const sliceRestored = createAction<{ slice: string; fields: Fields }>('persist/restored');

/** Extends the root reducer, so that `persistSlices` can restore the stored slices. */
export function withStoredSlices<State extends object, Preloaded>(
  reducer: Reducer<State, UnknownAction, Preloaded>,
): Reducer<State, UnknownAction, Preloaded> {
  return (state, action) => {
    const next = reducer(state, action);
    if (!sliceRestored.match(action)) {
      return next;
    }
    const { slice, fields } = action.payload;
    return { ...next, [slice]: { ...next[slice as keyof State], ...fields } };
  };
}

/**
 * Keeps slices of the state across launches. Each slice is read back once in the background, and
 * then written as a whole whenever it changes.
 *
 * `storageKeys` holds the storage key of each slice. `notRestored` lists fields that start with
 * their initial values, because what they describe ended with the last process. `isOutdated` is
 * asked after a record was read. If it returns true, the record belongs to another user and is
 * ignored.
 */
export function persistSlices<State extends object, Slice extends keyof State & string>(
  store: PersistedStore<State>,
  storageKeys: Readonly<Record<Slice, string>>,
  notRestored: { [Name in Slice]?: readonly (keyof State[Name] & string)[] } = {},
  isOutdated: () => Promise<boolean> = async () => false,
): Persistor<Slice> {
  const slices = new Map(
    (Object.entries(storageKeys) as [Slice, string][]).map(([slice, storageKey]) => [
      slice,
      persistSlice({
        storageKey,
        notRestored: notRestored[slice] ?? [],
        isOutdated,
        current: () => store.getState()[slice] as Fields,
        restore: (fields) => store.dispatch(sliceRestored({ slice, fields })),
      }),
    ]),
  );
  store.subscribe(() => slices.forEach((slice) => slice.onStateChange()));
  slices.forEach((slice) => void slice.start());
  return {
    whenRestored: async (slice) => slices.get(slice)?.whenRestored(),
    isRestored: (slice) => slices.get(slice)?.isRestored() ?? false,
  };
}

interface PersistedSlice {
  storageKey: string;
  notRestored: readonly string[];
  isOutdated: () => Promise<boolean>;
  current: () => Fields;
  restore: (fields: Fields) => void;
}

function persistSlice({ storageKey, notRestored, isOutdated, current, restore }: PersistedSlice) {
  const initial = current();
  /** The last state that needs no write, because it is stored already or its write has failed. */
  let handled = initial;
  let reading: Promise<void> | undefined;
  let isRestored = false;
  let isBusy = false;

  /** All callers share one read. If it fails, the next caller starts another one. */
  function whenRestored(): Promise<void> {
    reading ??= readBack().catch((error: unknown) => {
      reading = undefined;
      throw error;
    });
    return reading;
  }

  async function readBack(): Promise<void> {
    const text = await keyValueStore.get(storageKey);
    const stored = readSliceRecord((await isOutdated()) ? null : text);
    notRestored.forEach((name) => delete stored[name]);
    const found = current();
    const fields = unchangedFields(stored, initial, found);
    if (Object.keys(fields).length > 0) {
      restore(fields);
    }
    if (found === initial) {
      handled = current();
    }
    isRestored = true;
  }

  /** Waits until the slice is restored, or else the initial state would replace the stored one. */
  async function writeChanges(): Promise<void> {
    if (isBusy) {
      return;
    }
    isBusy = true;
    try {
      await whenRestored();
      // This lets the dispatched action return first. Several actions in a row then cause one
      // write.
      await Promise.resolve();
      while (current() !== handled) {
        handled = current();
        await keyValueStore.set(storageKey, writeSliceRecord(handled));
      }
    } catch {
      // The next change tries again.
    }
    isBusy = false;
  }

  return {
    whenRestored,
    isRestored: () => isRestored,
    start: writeChanges,
    onStateChange: () => {
      if (current() !== handled) {
        void writeChanges();
      }
    },
  };
}

/**
 * Leaves out the fields that the app has changed since its start: they are newer than the record.
 */
function unchangedFields(stored: Fields, initial: Fields, found: Fields): Fields {
  return Object.fromEntries(
    Object.entries(stored).filter(([name]) => found[name] === initial[name]),
  );
}

/** JSON has no maps, so a map is stored as an object with this field, which lists its entries. */
const MAP_ENTRIES = '$mapEntries';

function writeSliceRecord(fields: Fields): string {
  return JSON.stringify(
    convert(fields, (value) => (value instanceof Map ? { [MAP_ENTRIES]: [...value] } : value)),
  );
}

/** Returns no fields if the record is missing or damaged. */
function readSliceRecord(text: string | null): Fields {
  return convert(parseOr<Fields>(text, {}), (value) => {
    const entries = (value as Fields | null | undefined)?.[MAP_ENTRIES];
    return Array.isArray(entries) ? new Map(entries) : value;
  });
}

function convert(fields: Fields, change: (value: unknown) => unknown): Fields {
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, change(value)]));
}
