import { createAction, type Reducer, type UnknownAction } from '@reduxjs/toolkit';
import { parseOr } from '@/platform/json';
import { keyValueStore } from './keyValueStore';

/** Where the slices of the state that outlive the process are kept. */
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
  /** Ends once the slice holds what was stored. Fails where that can't be read; the next call tries again. */
  whenRestored: (slice: Slice) => Promise<void>;
  isRestored: (slice: Slice) => boolean;
}

const sliceRestored = createAction<{ slice: string; fields: Fields }>('persist/restored');

/** Lets the state take in the stored records that `persistSlices` reads. */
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
 * Keeps slices of the state across launches: each is read back once in the background, and then
 * written whole whenever it changes. `storageKeys` names the record of each slice, `ofOneRun` the
 * fields that begin anew: what they tell of ended with the app. A record for which `isOutdated` says
 * so, once it was read, is another user's and is not taken up.
 */
export function persistSlices<State extends object, Slice extends keyof State & string>(
  store: PersistedStore<State>,
  storageKeys: Readonly<Record<Slice, string>>,
  ofOneRun: { [Name in Slice]?: readonly (keyof State[Name] & string)[] } = {},
  isOutdated: () => Promise<boolean> = async () => false,
): Persistor<Slice> {
  const slices = new Map(
    (Object.entries(storageKeys) as [Slice, string][]).map(([slice, storageKey]) => [
      slice,
      persistSlice({
        storageKey,
        ofOneRun: ofOneRun[slice] ?? [],
        isOutdated,
        current: () => store.getState()[slice] as Fields,
        restore: (fields) => store.dispatch(sliceRestored({ slice, fields })),
      }),
    ]),
  );
  store.subscribe(() => slices.forEach((slice) => slice.follow()));
  slices.forEach((slice) => void slice.start());
  return {
    whenRestored: async (slice) => slices.get(slice)?.whenRestored(),
    isRestored: (slice) => slices.get(slice)?.isRestored() ?? false,
  };
}

interface PersistedSlice {
  storageKey: string;
  ofOneRun: readonly string[];
  isOutdated: () => Promise<boolean>;
  current: () => Fields;
  restore: (fields: Fields) => void;
}

function persistSlice({ storageKey, ofOneRun, isOutdated, current, restore }: PersistedSlice) {
  const initial = current();
  /** The state that the record holds, or that could not be written. */
  let handled = initial;
  let reading: Promise<void> | undefined;
  let isRestored = false;
  let isBusy = false;

  /** All share one reading. After a failed one, who asks next begins another. */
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
    ofOneRun.forEach((name) => delete stored[name]);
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

  /** Written before it was read, the initial state would erase the record. */
  async function catchUp(): Promise<void> {
    if (isBusy) {
      return;
    }
    isBusy = true;
    try {
      await whenRestored();
      // No action waits for the record to be written out, and several in a row make one write.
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
    start: catchUp,
    follow: () => {
      if (current() !== handled) {
        void catchUp();
      }
    },
  };
}

/** What the app has set since its start is newer than the record. */
function unchangedFields(stored: Fields, initial: Fields, found: Fields): Fields {
  return Object.fromEntries(
    Object.entries(stored).filter(([name]) => found[name] === initial[name]),
  );
}

/** JSON has no maps: a field that is one is kept as its entries, in their order, under this name. */
const MAP_ENTRIES = '$mapEntries';

function writeSliceRecord(fields: Fields): string {
  return JSON.stringify(
    convert(fields, (value) => (value instanceof Map ? { [MAP_ENTRIES]: [...value] } : value)),
  );
}

/** No fields for a missing or damaged record. */
function readSliceRecord(text: string | null): Fields {
  return convert(parseOr<Fields>(text, {}), (value) => {
    const entries = (value as Fields | null | undefined)?.[MAP_ENTRIES];
    return Array.isArray(entries) ? new Map(entries) : value;
  });
}

function convert(fields: Fields, change: (value: unknown) => unknown): Fields {
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, change(value)]));
}
