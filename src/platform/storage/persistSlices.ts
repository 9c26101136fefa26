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

export interface Persistor {
  /** Done once every stored record was read back, or could not be; never fails. */
  restored: Promise<void>;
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
 * fields that begin anew: what they tell of ended with the app. Where `isOutdated` says so in the
 * end, the records are another user's, and nothing is read back.
 */
export function persistSlices<State extends object>(
  store: PersistedStore<State>,
  storageKeys: Partial<Record<keyof State & string, string>>,
  ofOneRun: { [Slice in keyof State]?: readonly (keyof State[Slice] & string)[] } = {},
  isOutdated: Promise<boolean> = Promise.resolve(false),
): Persistor {
  const slices = (Object.entries(storageKeys) as [keyof State & string, string][]).map(
    ([slice, storageKey]) =>
      persistSlice({
        storageKey,
        ofOneRun: ofOneRun[slice] ?? [],
        isOutdated,
        current: () => store.getState()[slice] as Fields,
        restore: (fields) => store.dispatch(sliceRestored({ slice, fields })),
      }),
  );
  store.subscribe(() => slices.forEach((slice) => slice.follow()));
  const restored = Promise.all(slices.map((slice) => slice.start())).then(() => undefined);
  return { restored };
}

interface PersistedSlice {
  storageKey: string;
  ofOneRun: readonly string[];
  isOutdated: Promise<boolean>;
  current: () => Fields;
  restore: (fields: Fields) => void;
}

function persistSlice({ storageKey, ofOneRun, isOutdated, current, restore }: PersistedSlice) {
  const initial = current();
  /** The state that the record holds, or that could not be written. */
  let handled = initial;
  let isRestored = false;
  let isBusy = false;

  async function readBack(): Promise<void> {
    const [text, isOfOtherUser] = await Promise.all([keyValueStore.get(storageKey), isOutdated]);
    const stored = readSliceRecord(isOfOtherUser ? null : text);
    ofOneRun.forEach((name) => delete stored[name]);
    const found = current();
    isRestored = true;
    const fields = unchangedFields(stored, initial, found);
    if (Object.keys(fields).length > 0) {
      restore(fields);
    }
    if (found === initial) {
      handled = current();
    }
  }

  /** Written before it was read, the initial state would erase the record. */
  async function catchUp(): Promise<void> {
    if (isBusy) {
      return;
    }
    isBusy = true;
    try {
      if (!isRestored) {
        await readBack();
      }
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
