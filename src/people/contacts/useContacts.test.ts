/*
 * Checks how `useContacts` moves the phone's contacts into the store when loads fail, overlap or
 * outlast a session. A test sets the simulated phone's answers before the loads that use them,
 * starts the loads through the hook and lets them finish with `settled`. The timers are fake, so
 * reaching the time limit takes no real time.
 */
import { renderHook } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { userSignedOut } from '@/session/session';
import { useContacts } from './useContacts';

const ravi = { id: '1', name: 'Ravi', number: '9876500001', latestTransaction: { amount: 250 } };
const onLoaded = jest.fn();
const loaded = () => [...store.getState().Contacts.contacts.values()];
const settled = () => jest.advanceTimersByTimeAsync(0);

beforeEach(async () => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  await phone.reset();
});
afterEach(() => jest.useRealTimers());

test('a failed load keeps the contacts, and a request during a load is dropped', async () => {
  const { result } = await renderHook(() => useContacts(onLoaded, true, true));
  const load = () => result.current.fetchAndStoreContacts();
  const answer = (text: string | Promise<string>) =>
    phone.answer('ContactsModule', 'fetchUserContactsWithLastTxn', text);

  answer(JSON.stringify([ravi]));
  load();
  // The first call has marked the hook as loading before it waits for the phone, so this one
  // returns at once.
  load();
  await settled();
  expect(phone.calls('ContactsModule')).toHaveLength(1);
  expect(loaded()).toEqual([ravi]);

  // The text is cut off, so parsing it throws. The answer after it never comes, and that load ends
  // at the limit of 30,000 ms.
  answer('[{');
  load();
  await settled();
  answer(new Promise(() => undefined));
  load();
  await jest.advanceTimersByTimeAsync(30_000);
  expect(onLoaded).toHaveBeenCalledTimes(3);
  expect(loaded()).toEqual([ravi]);
  const reports = phone.events.filter(({ service }) => service === 'FirebaseCrashlytics');
  expect(reports.map(({ name }) => name)).toEqual([
    'ContactsWithLastTxnFetchSuccess',
    'ContactsFetchError',
    'ContactsFetchError',
  ]);
});

test('an older load, or one for a former user, does not replace the contacts', async () => {
  // Each hook has its own loading mark, so two of them can load at the same time.
  const first = await renderHook(() => useContacts(onLoaded, true, false));
  const second = await renderHook(() => useContacts(onLoaded, true, false));
  const late = Promise.withResolvers<string>();
  phone.answer('ContactsModule', 'fetchUserContacts', late.promise);
  phone.answer('ContactsModule', 'fetchUserContacts', JSON.stringify([ravi]));
  first.result.current.fetchAndStoreContacts();
  second.result.current.fetchAndStoreContacts();
  await settled();
  // The older load ends last. Its number is lower than that of the load already stored, so its
  // empty list is ignored.
  late.resolve('[]');
  await settled();
  expect(loaded()).toEqual([ravi]);

  phone.answer('ContactsModule', 'fetchUserContacts', JSON.stringify([ravi]));
  first.result.current.fetchAndStoreContacts();
  store.dispatch(userSignedOut());
  await settled();
  expect(loaded()).toEqual([]);
  expect(onLoaded).toHaveBeenCalledTimes(3);
});

test('loading unchanged contacts again does not change the state', async () => {
  const { result } = await renderHook(() => useContacts(onLoaded, false, false));
  const load = async (name: string) => {
    phone.answer('ContactsModule', 'fetchUserContacts', JSON.stringify([{ ...ravi, name }]));
    result.current.fetchAndStoreContacts();
    await settled();
    return store.getState().Contacts.contacts;
  };
  const before = await load('Ravi');
  // Each load parses new objects, so `toBe` passes only if equal contents leave the old collection
  // in place.
  expect(await load('Ravi')).toBe(before);
  expect(await load('Ravi Menon')).not.toBe(before);
});
