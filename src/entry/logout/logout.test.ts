import '@/app/features';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { ContactTable, Page, Transaction } from '@/db/tables';
import { phone } from '@/native/simulated/phone';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import * as storeRef from '@/platform/storeRef';
import { PageCacheMap, writePage } from '@/serverPages/pages/cache/pageCache';
import { setHomeQrIntentContext } from '@/serverPages/pages/fetch/HomeIntentSlice';
import { setMockedUser } from '@/session/AuthSlice';
import { updateSession } from '@/session/session';
import { findSession } from '@/session/sessionStorage';
import { loadAs } from '@/testing/phoneVariants';
import { allSteps, type CleanUpStep } from './cleanUpSteps';
import { logoutRoutineCleanup, prepareForUser } from './logoutRoutineCleanup';

const { MPINPermanentStore } = KEYCHAIN_SERVICES;
const { LocalNotifications } = phone.modules;

/** The numbers of stored pages, transactions and contacts. */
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

async function fillTables() {
  await database.write(async (db) => {
    await db.delete(ContactTable);
    await db.insert(Transaction).values({ payeeName: 'Meera' });
    await db.insert(ContactTable).values({ number: '9000000009' });
  });
  await writePage('/homepage', { pageData: { pageTitle: 'Hello, Asha' }, slots: [{}] });
}

beforeEach(async () => {
  await phone.reset();
  await store.dispatch(updateSession({ isLoggedIn: false }));
  await fillTables();
  await keyValueStore.set('SESSION', 'text');
  await secureStore.set(MPINPermanentStore, MPINPermanentStore, '1234');
  store.dispatch(setHomeQrIntentContext('CARD'));
  LocalNotifications.change({ shown: [{ title: 'Ravi asks for money', shownBy: 'system' }] });
});

async function expectNothingLeft() {
  const { homepageCache, homeIntent } = store.getState();
  expect(homepageCache.page).toBeUndefined();
  expect(homeIntent.homeQRIntent).toBe('UPI');
  expect(PageCacheMap.pageCacheMap.size).toBe(0);
  expect(await rows()).toEqual([0, 0, 1]);
  expect(await keyValueStore.get('SESSION')).toBeNull();
  expect(LocalNotifications.state.shown).toEqual([]);
}

test('a logout deletes the data of the user, but not the phone’s contacts', async () => {
  expect(await rows()).toEqual([1, 1, 1]);
  await logoutRoutineCleanup();
  await expectNothingLeft();
  expect(await secureStore.services()).toEqual([]);
  expect(await keyValueStore.get('TRANSACTION_LEDGER_SYNC_CONFIG')).toBe(
    '{"oldTransactionsSyncTime":null,"newTransactionsSyncTime":null}',
  );
  expect(failures()).toBe(0);
});

test('if clean-up steps fail, the others still run, and the next login repeats them', async () => {
  const clearAll = jest.spyOn(keyValueStore, 'clearAll').mockRejectedValueOnce(new Error('full'));
  const write = jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('locked'));
  phone.reject('SecureStorage', 'services', new Error('busy'));
  phone.reject('LocalNotifications', 'cancelAll', new Error('no answer'));
  await logoutRoutineCleanup();
  expect(failures()).toBe(4);
  expect((await rows())[1]).toBe(0);
  expect(PageCacheMap.pageCacheMap.size).toBe(0);

  await prepareForUser(undefined);
  await expectNothingLeft();
  expect(await secureStore.services()).toEqual([]);
  await prepareForUser(undefined);
  expect(clearAll).toHaveBeenCalledTimes(2);
  write.mockRestore();
});

test('a step that fails again at the next login deletes no secrets of the new user later', async () => {
  await prepareForUser('asha');
  for (let time = 0; time < 2; time += 1) {
    phone.reject('SecureStorage', 'services', new Error('busy'));
  }
  await logoutRoutineCleanup();
  await prepareForUser('kabir');
  expect(failures()).toBe(2);
  await secureStore.set(MPINPermanentStore, MPINPermanentStore, '5678');
  await newRun().finishCleanup();
  expect((await secureStore.get(MPINPermanentStore))?.secret).toBe('5678');
});

test('a login keeps the data of the same user, but deletes that of another user', async () => {
  await prepareForUser('asha');
  await fillTables();
  await prepareForUser('asha');
  expect(await rows()).toEqual([1, 1, 1]);
  await prepareForUser('kabir');
  await expectNothingLeft();
  await writePage('/homepage', { pageData: { pageTitle: 'Hello, Kabir' }, slots: [{}] });
  await prepareForUser('kabir');
  expect(await rows()).toEqual([1, 0, 1]);
});

test('a first login deletes only the data that may belong to somebody else', async () => {
  await secureStore.set('FCM_SERVICE', 'FCM_SERVICE_KEY', 'push token');
  await keyValueStore.set('INSTALL_DESYNCED_PARAMS', 'referral');
  await keyValueStore.set('TRANSACTION_LEDGER_SYNC_CONFIG', 'of a backup');
  await keyValueStore.set('homepageCachePersistConfig', '{"page":{"pageTitle":"Hello, Asha"}}');
  store.dispatch(setMockedUser('marked'));
  await prepareForUser('kabir');
  expect(await rows()).toEqual([0, 0, 1]);
  expect(store.getState().homepageCache.page).toBeUndefined();
  expect(LocalNotifications.state.shown).toEqual([]);
  expect(String(await keyValueStore.get('homepageCachePersistConfig'))).not.toMatch('Asha');
  expect(await keyValueStore.get('TRANSACTION_LEDGER_SYNC_CONFIG')).toMatch('null');
  expect((await secureStore.get('FCM_SERVICE'))?.secret).toBe('push token');
  expect(await keyValueStore.get('INSTALL_DESYNCED_PARAMS')).toBe('referral');
  expect(store.getState().Auth.isMockedUser).toBe('marked');
});

describe.each([
  ['a logout', (run: Run) => run.logoutRoutineCleanup()],
  ['the login of another user', (run: Run) => run.prepareForUser('kabir')],
])('if the app is killed during %s,', (_, begin) => {
  test.each(allSteps.flatMap((step) => [['before', step] as const, ['after', step] as const]))(
    '%s the step %s, the next start finishes the clean-up',
    async (moment, step) => {
      await store.dispatch(updateSession({ isLoggedIn: true, accountId: 'asha', at: 'access' }));
      await kill(begin, moment, step);
      const { finishCleanup } = newRun();
      expect(await finishCleanup()).toBe(true);
      expect((await findSession()).session?.isLoggedIn).toBe(false);
      expect(await secureStore.services()).toEqual([]);
      PageCacheMap.resetCacheMap();
      await expectNothingLeft();
      expect(await finishCleanup()).toBe(false);
    },
  );
});

/** Begins a clean-up in a new process, and stops it for good before or after this step. */
function kill(begin: (run: Run) => unknown, moment: 'before' | 'after', step: CleanUpStep) {
  const run = newRun();
  const work = run.cleanUpSteps[step];
  return new Promise<void>((resolve) => {
    jest.spyOn(run.cleanUpSteps, step).mockImplementation(async () => {
      await (moment === 'after' && work());
      resolve();
      await new Promise(() => undefined);
    });
    void begin(run);
  });
}

type Run = ReturnType<typeof newRun>;

/** Loads the clean-up as a new process would, with the same phone and the same state. */
function newRun() {
  return loadAs('android', () => {
    jest.doMock('@/native/simulated/phone', () => ({ phone }));
    jest.doMock('@/platform/storage/keyValueStore', () => ({
      ...jest.requireActual('@/platform/storage/keyValueStore'),
      keyValueStore,
    }));
    jest.doMock('@/platform/storeRef', () => storeRef);
    // Without its time limits, a clean-up that was stopped never continues, like in a killed
    // process.
    jest.doMock('@/platform/async', () => ({
      ...jest.requireActual('@/platform/async'),
      limitWait: (answer: unknown) => answer,
    }));
    return {
      ...(require('./cleanUpSteps') as typeof import('./cleanUpSteps')),
      ...(require('./logoutRoutineCleanup') as typeof import('./logoutRoutineCleanup')),
    };
  });
}
