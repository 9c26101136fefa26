import '@/app/features';
import { logoutRoutineCleanup } from './logoutRoutineCleanup';
import { prepareForUser } from './prepareForUser';

import { store } from '@/app/store/store';
import { database } from '@/db/database';
import { ContactTable } from '@/db/tables/ContactTable';
import { Page } from '@/db/tables/Page';
import { Transaction } from '@/db/tables/Transaction';
import { phone } from '@/native/simulated/phone';
import { PageCacheMap } from '@/pages/cache/PageCacheMap';
import { writePage } from '@/pages/cache/writePage';
import { KEYCHAIN_SERVICES } from '@/platform/constants/KEYCHAIN_SERVICES';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { secureStore } from '@/platform/storage/secureStore';
import { setHomeQrIntentContext } from '@/scan/HomeIntentSlice';

const { MPINPermanentStore } = KEYCHAIN_SERVICES;

/** The rows of each table: pages, transactions, contacts. */
const rows = () =>
  database.read(async (db) => [
    await db.$count(Page),
    await db.$count(Transaction),
    await db.$count(ContactTable),
  ]);

const failures = () =>
  phone.events.filter(
    ({ service, name }) => service === 'NewRelicAgent' && name === 'LOG_OUT_CLEANUP_FAILURE',
  ).length;

beforeEach(async () => {
  await phone.reset();
  await database.write(async (db) => {
    await db.delete(ContactTable);
    await db.insert(Transaction).values({ payeeName: 'Meera' });
    await db.insert(ContactTable).values({ number: '9000000009' });
  });
  await writePage('/homepage', { pageData: { pageTitle: 'Hello, Asha' }, slots: [{}] });
  await keyValueStore.set('SESSION', 'text');
  await secureStore.set(MPINPermanentStore, MPINPermanentStore, '1234');
  store.dispatch(setHomeQrIntentContext('CARD'));
});

async function expectNothingLeft() {
  const { homepageCache, homeIntent } = store.getState();
  expect(homepageCache.page).toBeUndefined();
  expect(homeIntent.homeQRIntent).toBe('UPI');
  expect(PageCacheMap.pageCacheMap.size).toBe(0);
  expect(await rows()).toEqual([0, 0, 1]);
  expect(await keyValueStore.get('SESSION')).toBeNull();
}

test('logout forgets the user, not the phone’s contacts', async () => {
  expect(await rows()).toEqual([1, 1, 1]);
  await logoutRoutineCleanup();
  await expectNothingLeft();
  expect(await secureStore.services()).toEqual([]);
  expect(await keyValueStore.get('TRANSACTION_LEDGER_SYNC_CONFIG')).toBe(
    '{"oldTransactionsSyncTime":null,"newTransactionsSyncTime":null}',
  );
  expect(failures()).toBe(0);
});

test('a step that fails holds up no other, and is done before the next login', async () => {
  const clearAll = jest.spyOn(keyValueStore, 'clearAll').mockRejectedValueOnce(new Error('full'));
  const write = jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('locked'));
  phone.reject('SecureStorage', 'services', new Error('busy'));
  await logoutRoutineCleanup();
  expect(failures()).toBe(3);
  expect((await rows())[1]).toBe(0);
  expect(PageCacheMap.pageCacheMap.size).toBe(0);

  await prepareForUser(undefined);
  await expectNothingLeft();
  expect(await secureStore.services()).toEqual([]);
  await prepareForUser(undefined);
  expect(clearAll).toHaveBeenCalledTimes(2);
  write.mockRestore();
});

test('who signs in after the server ended a session finds nothing of another user', async () => {
  await prepareForUser('asha');
  await prepareForUser('asha');
  expect(await rows()).toEqual([1, 1, 1]);
  await prepareForUser('kabir');
  await expectNothingLeft();
  await writePage('/homepage', { pageData: { pageTitle: 'Hello, Kabir' }, slots: [{}] });
  await prepareForUser('kabir');
  expect(await rows()).toEqual([1, 0, 1]);
});
