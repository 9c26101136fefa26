/*
 * Checks how the entry cache combines memory with reads of the table, which plain functions stand
 * in for here. The cases cover changes during a read, parallel reads and reading everything.
 */
import { createEntryCache } from './syncedEntries';

interface Payee {
  vpa: string;
  name: string;
}

const old = { vpa: 'meera@kavora', name: 'Old name' };
const renamed = { vpa: 'meera@kavora', name: 'New name' };

const createCache = () => createEntryCache<Payee>(({ vpa }) => vpa);

test('a change during a read of the table counts, not the row that was read', async () => {
  const cache = createCache();
  // The load starts before this call returns, so the write below falls into the read. The change
  // count goes from 0 to 1, the loaded row is dropped, and the next look in memory finds
  // `renamed`.
  const found = cache.readThrough(old.vpa, async () => old);
  cache.write(renamed);
  expect(await found).toBe(renamed);

  // A payee who is deleted during the read doesn't come back.
  const other = createCache();
  // The first load takes the row, and the repeated one finds none, like a table after the
  // deletion.
  const rows = [old];
  const gone = other.readThrough(old.vpa, async () => rows.shift());
  other.delete(old.vpa);
  expect(await gone).toBeUndefined();
  expect(other.readAll()).toEqual([]);
});

test('parallel reads of different entries read the table once each', async () => {
  const cache = createCache();
  const load = jest.fn(async (vpa: string) => ({ vpa, name: vpa }));
  await Promise.all(['a', 'b', 'c'].map((vpa) => cache.readThrough(vpa, () => load(vpa))));
  // Loaded rows don't count as changes, so no read makes another start again.
  expect(load).toHaveBeenCalledTimes(3);
});

test('all entries are read from the table once, and changing an unknown entry adds none', async () => {
  const cache = createCache();
  const load = jest.fn(async () => [old, { vpa: 'ravi@kavora', name: 'Ravi' }]);
  expect(await cache.readAllThrough(load)).toHaveLength(2);
  expect(await cache.readAllThrough(load)).toHaveLength(2);
  expect(load).toHaveBeenCalledTimes(1);
  cache.change(old.vpa, { name: 'New name' });
  cache.change('nobody@kavora', { name: 'Nobody' });
  expect(cache.readAll().map(({ name }) => name)).toEqual(['New name', 'Ravi']);
});
