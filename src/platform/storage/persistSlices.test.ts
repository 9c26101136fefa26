/*
 * Checks how slices are restored from the key-value store and written back to it. `start` builds a
 * Redux store with two slices of the same shape, kept under the keys 'one' and 'two', and begins
 * to persist them at once. Most tests therefore put their records into storage first, wait with
 * `whenRestored` for the read and with `settle` for the writes, and then compare the state with
 * the stored JSON. A second `start` on the same storage plays the next launch.
 */
import { combineReducers, configureStore, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { keyValueStore } from './keyValueStore';
import { persistSlices, withStoredSlices } from './persistSlices';

interface Cache {
  page?: string;
  count: number;
  list: string[];
  recent?: ReadonlyMap<string, { name: string }>;
}

const initialState: Cache = { count: 0, list: [] };
const reducers = {
  // Each change makes a new slice object, which matters because `persistSlices` detects changes by
  // comparing object identity.
  change: (state: Cache, { payload }: PayloadAction<Partial<Cache>>) => ({ ...state, ...payload }),
};
const first = createSlice({ name: 'first', initialState, reducers });
const second = createSlice({ name: 'second', initialState, reducers });

function start(notRestored: { first?: (keyof Cache)[] } = {}, isOutdated = async () => false) {
  const reducer = withStoredSlices(
    combineReducers({ first: first.reducer, second: second.reducer }),
  );
  const store = configureStore({
    reducer,
    // The check would complain about the `Map` in `recent`, which isn't a plain serializable
    // value.
    middleware: (getDefaultMiddleware) => getDefaultMiddleware({ serializableCheck: false }),
  });
  const { whenRestored } = persistSlices(
    store,
    { first: 'one', second: 'two' },
    notRestored,
    isOutdated,
  );
  return { store, whenRestored };
}

/**
 * A missing key gives null, because the text 'null' is parsed in its place.
 */
const stored = async (key: string) => JSON.parse((await keyValueStore.get(key)) ?? 'null');
/** Waits until all writes have ended, including those that they lead to. */
const settle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => keyValueStore.clearAll());
afterEach(() => jest.restoreAllMocks());

test('a slice is restored field by field, and only a changed slice is written', async () => {
  await keyValueStore.set('one', '{"page":"home","count":3}');
  const { store, whenRestored } = start();
  expect(store.getState().first).toEqual(initialState);
  await whenRestored('first');
  expect(store.getState().first).toEqual({ page: 'home', count: 3, list: [] });
  // Restoring alone causes no write, or else the record would now contain the empty list too.
  expect(await stored('one')).toEqual({ page: 'home', count: 3 });

  store.dispatch(second.actions.change({ count: 1 }));
  await settle();
  expect(await stored('one')).toEqual({ page: 'home', count: 3 });
  expect(await stored('two')).toEqual({ count: 1, list: [] });
});

test('a field that changes before the stored record was read keeps its new value', async () => {
  await keyValueStore.set('one', '{"page":"home","count":3}');
  const { store, whenRestored } = start();
  store.dispatch(first.actions.change({ count: 9 }));
  await whenRestored('first');
  expect(store.getState().first).toEqual({ page: 'home', count: 9, list: [] });
  // The early change still has to be stored, so here the record does gain the empty list.
  expect(await stored('one')).toEqual({ page: 'home', count: 9, list: [] });
});

test('a field that belongs to one run of the app is not restored', async () => {
  await keyValueStore.set('one', '{"page":"home","count":3}');
  const { store, whenRestored } = start({ first: ['count'] });
  await whenRestored('first');
  expect(store.getState().first).toEqual({ page: 'home', count: 0, list: [] });
});

test('a record is not restored if its user has left by the time it was read', async () => {
  await keyValueStore.set('one', '{"page":"home","count":3}');
  let hasUserLeft = false;
  const { store, whenRestored } = start({}, async () => hasUserLeft);
  // `isOutdated` is asked only after the record was read, so it sees this change although `start`
  // has already begun the read.
  hasUserLeft = true;
  await whenRestored('first');
  expect(store.getState().first).toEqual(initialState);
  store.dispatch(first.actions.change({ count: 1 }));
  await settle();
  // The ignored record is replaced as a whole: its page is gone.
  expect(await stored('one')).toEqual({ count: 1, list: [] });
});

test('one write runs at a time, and the last state is stored', async () => {
  const { store, whenRestored } = start();
  await whenRestored('first');
  const written: unknown[] = [];
  let finish = () => {};
  // Each write hangs until `finish` is called, which resolves the latest one.
  jest.spyOn(keyValueStore, 'set').mockImplementation((_, text) => {
    written.push((JSON.parse(text) as Cache).count);
    return new Promise((resolve) => {
      finish = resolve;
    });
  });
  for (const count of [1, 2, 3]) {
    store.dispatch(first.actions.change({ count }));
    await settle();
  }
  expect(written).toEqual([1]);
  finish();
  await settle();
  // While the first write hung, 2 and 3 only changed the state. The write loop then compares the
  // state once more and stores 3, so 2 is skipped.
  expect(written).toEqual([1, 3]);
});

test('a change at the very end of a write is written too', async () => {
  const { store, whenRestored } = start();
  await whenRestored('first');
  const write = jest.spyOn(keyValueStore, 'set');
  store.dispatch(first.actions.change({ count: 1 }));
  await Promise.resolve();
  await write.mock.results[0]?.value;
  // A change during a write starts no second one. It is stored because the loop compares the state
  // again before it ends.
  store.dispatch(first.actions.change({ count: 2 }));
  await settle();
  expect(await stored('one')).toEqual({ count: 2, list: [] });
});

test('a map is restored with its entries in the same order', async () => {
  // A plain object would list these integer-like keys as 10, 20, so the test would notice if the
  // entries were stored that way.
  const recent = new Map([
    ['20', { name: 'Zoë' }],
    ['10', { name: 'Ravi' }],
  ]);
  start().store.dispatch(first.actions.change({ recent }));
  await settle();
  const { store, whenRestored } = start();
  await whenRestored('first');
  expect([...(store.getState().first.recent ?? [])]).toEqual([...recent]);
});

test('a failed read or write is repeated at the next change, and loses no stored data', async () => {
  await keyValueStore.set('one', '{"page":"home"}');
  await keyValueStore.set('two', 'damaged');
  // The slices are read in the order of their storage keys, so this single failure hits 'one'.
  // `whenRestored` shares that failed read.
  jest.spyOn(keyValueStore, 'get').mockRejectedValueOnce(new Error('disk'));
  const { store, whenRestored } = start();
  await expect(whenRestored('first')).rejects.toThrow('disk');
  await whenRestored('second');
  expect(store.getState()).toEqual({ first: initialState, second: initialState });

  store.dispatch(first.actions.change({ count: 1 }));
  await settle();
  // The change started a new read, and the write waited for it. Otherwise the page would be lost.
  expect(await stored('one')).toEqual({ page: 'home', count: 1, list: [] });

  jest.spyOn(keyValueStore, 'set').mockRejectedValueOnce(new Error('disk'));
  store.dispatch(first.actions.change({ count: 2 }));
  await settle();
  // A failed write isn't repeated by itself. The state with count 2 counts as handled, and only
  // this newer state starts another write.
  store.dispatch(first.actions.change({ count: 3 }));
  await settle();
  expect(await stored('one')).toEqual({ page: 'home', count: 3, list: [] });
});
