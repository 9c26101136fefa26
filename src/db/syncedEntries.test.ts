import { createEntryCache } from './syncedEntries';

interface Payee {
  vpa: string;
  name: string;
}

const old = { vpa: 'meera@kavora', name: 'Old name' };
const renamed = { vpa: 'meera@kavora', name: 'New name' };

const fill = () => createEntryCache<Payee>(({ vpa }) => vpa);

test('what changes during a read of the table is newer than the row that was read', async () => {
  const cache = fill();
  const found = cache.readThrough(old.vpa, async () => old);
  cache.write(renamed);
  expect(await found).toBe(renamed);

  // A payee who is forgotten meanwhile isn't brought back.
  const other = fill();
  const rows = [old];
  const gone = other.readThrough(old.vpa, async () => rows.shift());
  other.delete(old.vpa);
  expect(await gone).toBeUndefined();
  expect(other.readAll()).toEqual([]);
});

test('reads side by side look into the table once each', async () => {
  const cache = fill();
  const load = jest.fn(async (vpa: string) => ({ vpa, name: vpa }));
  await Promise.all(['a', 'b', 'c'].map((vpa) => cache.readThrough(vpa, () => load(vpa))));
  expect(load).toHaveBeenCalledTimes(3);
});

test('memory holds all entries of a table or none', async () => {
  const cache = fill();
  const load = jest.fn(async () => [old, { vpa: 'ravi@kavora', name: 'Ravi' }]);
  expect(await cache.readAllThrough(load)).toHaveLength(2);
  expect(await cache.readAllThrough(load)).toHaveLength(2);
  expect(load).toHaveBeenCalledTimes(1);
  cache.change(old.vpa, { name: 'New name' });
  cache.change('nobody@kavora', { name: 'Nobody' });
  expect(cache.readAll().map(({ name }) => name)).toEqual(['New name', 'Ravi']);
});
