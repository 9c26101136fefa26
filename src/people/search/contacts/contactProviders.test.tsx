/*
 * Checks the two contact provider hooks against the app's own store and database, a simulated
 * phone and a `fetch` that is answered by hand. A test mounts a hook with `open`, changes its
 * parameters, then reads the names and the state that the list shows. Requests collect in `calls`
 * in the order they are sent, and stay unanswered until the test calls `answer`, so late, failed
 * and absent answers can be played. Time is faked and moves only through `pass`. The store
 * outlives each test, so the setup puts the connection and the phone book back.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useEffect, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { ContactTable } from '@/db/tables';
import { phone } from '@/native/simulated/phone';
import type { SearchDataProvider } from '@/network/wire/search';
import { setForceContactSync, updateContacts } from '@/people/contacts/ContactsSlice';
import { EventManager } from '@/platform/analytics/EventManager';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import type { ContactList } from './contactList';
import {
  useRechargeContactProvider,
  useWhitelistedContactProvider,
  type ContactProviderParams,
} from './contactProviders';

/**
 * The spy still runs the real method. The sync test asks only whether one event is among the
 * calls, so other events don't disturb it.
 */
const events = jest.spyOn(EventManager, 'triggerGenericClientEvent');

const regex = '^[6-9][0-9]{9}$';
/**
 * Page cards for recharges carry name and number in the title, as in "Asha Rao • 9000000001".
 * Cards that the server finds have the name in the title and the number in the description.
 */
const card = (text: string, description: string) => ({
  type: 'PrimitiveCard',
  title: { value: { text } },
  description: { value: { text: description } },
});
/**
 * The second card has the number of Meera Iyer in `phoneBook` under another name, so a test can
 * tell whether a row was named by the card or by the phone book.
 */
const dataProviders: SearchDataProvider[] = [
  {
    type: 'PRE_FETCHED',
    searchValues: [
      card('Asha Rao • 9000000001', 'Airtel prepaid'),
      card('M. Iyer • 9876500002', 'Jio prepaid'),
    ],
  },
  { type: 'LOCAL' },
  { type: 'SERVER', regex, serverAction: { type: 'FIND' } },
];
const granted: ContactProviderParams = {
  dataProviders,
  hasPermission: true,
  hasCheckedForPermission: true,
  isFetchingContacts: false,
};
/**
 * The numbers are written with a country code and with a leading zero on purpose: "098765 00002"
 * must still match the card's 9876500002.
 */
const phoneBook = [
  { id: '1', name: 'Ravi Menon', number: '+91 98765 00001' },
  { id: '2', name: 'Meera Iyer', number: '098765 00002' },
];

const withStore = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>{children}</Provider>
);
async function open(
  changes: Partial<ContactProviderParams> = {},
  useProvider = useRechargeContactProvider,
) {
  // Collects what the list showed after every render, so a state that was visible only briefly is
  // caught too.
  const seen: ContactList['shows'][] = [];
  const useFollowed = (params: ContactProviderParams) => {
    const list = useProvider(params);
    // Without a dependency array the effect runs after each committed render, which `seen` relies
    // on.
    useEffect(() => {
      seen.push(list.shows);
    });
    return list;
  };
  const view = await renderHook(useFollowed, {
    initialProps: { ...granted, ...changes },
    wrapper: withStore,
  });
  // Read at the time of the call, because `result.current` is replaced with each render.
  const now = () => view.result.current;
  return {
    seen,
    // Starts from `granted`, not from the last parameters. A change to only `searchQuery`
    // therefore also gives back a permission that `open` had withheld, and an empty change clears
    // the query.
    change: (params: Partial<ContactProviderParams>) => view.rerender({ ...granted, ...params }),
    // Names are trimmed because splitting a recharge title at the bullet leaves "Asha Rao " with
    // its space.
    names: () => now().sections.flatMap(({ data }) => data.map(({ name }) => name?.trim())),
    shows: () => now().shows,
  };
}

/** All calls to the server, each with a function that answers it. */
let calls: { asks: unknown; answer: (body: object, status?: number) => Promise<void> }[];
/**
 * Moves the faked clock inside `act`, so that state changes are rendered before the test goes on.
 * Zero milliseconds still runs what is already due and lets promises settle.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

beforeEach(async () => {
  // These three stay real so that work queued through them goes on without a step of the clock.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  await phone.reset();
  store.dispatch(updateInternetConnection(true));
  store.dispatch(updateContacts(phoneBook));
  calls = [];
  // Every request hangs until its `answer` is called. A test that forgets to answer sees the list
  // still searching.
  globalThis.fetch = (_, init) => {
    const { promise, resolve, reject } = Promise.withResolvers<Response>();
    // Rejects as a real `fetch` does when aborted. An answer given after that has no effect, since
    // a promise settles only once.
    init?.signal?.addEventListener('abort', () => reject(new Error('aborted')));
    const answer = async (body: object, status = 200) => {
      resolve(new Response(JSON.stringify({ RESPONSE: body }), { status }));
      await pass(0);
    };
    // `asks` is the typed text for a search, and undefined for a request without that context.
    calls.push({ asks: JSON.parse(init?.body as string).actionRequestContext?.query, answer });
    return promise;
  };
});
afterEach(() => jest.useRealTimers());

/**
 * The card has the same number whatever was asked, so the tests tell people apart by name alone.
 */
const found = (name: string) => ({
  actionSuccess: true,
  actionResponseContext: { searchResults: [card(name, '9876512345')] },
});

test('a person whom the server finds is listed only for the number that was typed', async () => {
  const list = await open({ searchQuery: '9876512345' });
  await list.change({ searchQuery: '9876512346' });
  expect(calls.map(({ asks }) => asks)).toEqual(['9876512345', '9876512346']);
  // Both requests are open at this point. The answer to the first comes after the text has
  // changed, so Naina Sethi must not appear under 9876512346.
  const [first, second] = calls;
  await first?.answer(found('Naina Sethi'));
  expect([list.names(), list.shows()]).toEqual([[], 'SEARCHING']);
  await second?.answer(found('Om Puri'));
  expect(list.names()).toEqual(['Om Puri']);

  // A new number clears Om Puri at once, before any answer, and the failure with status 500 then
  // ends the search.
  await list.change({ searchQuery: '9876512347' });
  expect([list.names(), list.shows()]).toEqual([[], 'SEARCHING']);
  await calls[2]?.answer({}, 500);
  expect([list.names(), list.shows()]).toEqual([[], 'NO_RESULT']);

  await list.change({ searchQuery: '9876512345' });
  await calls[3]?.answer(found('Naina Sethi'));
  expect(list.names()).toEqual(['Naina Sethi']);

  // Offline, the search ends without a fifth request, and Om Puri, found earlier for this same
  // number, isn't listed again.
  store.dispatch(updateInternetConnection(false));
  await list.change({ searchQuery: '9876512346' });
  await pass(0);
  expect([list.names(), list.shows(), calls.length]).toEqual([[], 'NO_RESULT', 4]);
});

// Each context is broken at a different depth: missing, not an object, or a list whose cards are
// null, text, empty or without a value. All claim success, so only the reading of the content can
// reject them.
test.each([null, 'x', { searchResults: [null, 'x', {}, { description: { value: null } }] }])(
  'the damaged answer %j gives no result',
  async (actionResponseContext) => {
    const list = await open({ searchQuery: '9876512345' });
    await calls[0]?.answer({ actionSuccess: true, actionResponseContext });
    expect([list.names(), list.shows()]).toEqual([[], 'NO_RESULT']);
  },
);

test('a search ends without a result if the server never answers', async () => {
  const list = await open({ searchQuery: '9876512345' });
  await pass(120_000);
  expect(list.shows()).toBe('NO_RESULT');
});

test('the recharge list follows the phone book, the permission and the typed text', async () => {
  // With an empty phone book, the second card keeps its own name, "M. Iyer".
  store.dispatch(updateContacts([]));
  const unchecked = { hasPermission: false, hasCheckedForPermission: false };
  const list = await open(unchecked);
  expect(list.names()).toEqual(['Asha Rao']);
  await list.change({ searchQuery: 'iy' });
  expect(list.names()).toEqual(['M. Iyer']);
  await act(async () => store.dispatch(updateContacts(phoneBook)));
  // One row is the page's card, renamed from "M. Iyer" by the phone book, and the other is the
  // contact itself.
  expect(list.names()).toEqual(['Meera Iyer', 'Meera Iyer']);
  await list.change({});
  // Cards come first, then the contacts in the order of the phone book.
  expect(list.names()).toEqual(['Asha Rao', 'Meera Iyer', 'Ravi Menon', 'Meera Iyer']);
  // Here the permission was checked and refused, so the loaded contacts go and only the first card
  // is left.
  await list.change({ hasPermission: false });
  expect(list.names()).toEqual(['Asha Rao']);

  // Contacts that an earlier screen has loaded are listed even before the permission is checked.
  expect((await open(unchecked)).names()).toHaveLength(4);
});

test('people to invite are listed after a sync, and stay if the next finds nobody', async () => {
  // Stored values and saved contacts would otherwise carry over and change what the first sync
  // does.
  await keyValueStore.clearAll();
  await database.write((db) => db.delete(ContactTable));
  phone.modules.Permissions.change({
    results: { 'android.permission.READ_CONTACTS': 'granted' },
  });
  const params = { dataProviders: [{ type: 'CLIENT_CONTACT_WHITELIST' }] };
  // Opens without the permission and grants it afterwards, so the sync has to start from a change
  // of parameters.
  const list = await open(
    { ...params, hasPermission: false, hasCheckedForPermission: false },
    useWhitelistedContactProvider,
  );
  await list.change(params);
  await pass(1000);
  const whitelist = (...numbers: string[]) => ({
    actionSuccess: true,
    dataSyncResponses: [
      {
        type: 'KVCBC__WHITELISTED_CONTACTS',
        whitelistedContacts: numbers.map((mobileNumber) => ({ mobileNumber })),
      },
    ],
  });
  await calls[0]?.answer(whitelist('9876500001', '9876500002'));
  await pass(0);
  const names = ['Meera Iyer', 'Ravi Menon'];
  // The set ignores repeats and order, and proves that no other state, such as an empty result,
  // flashed up on the way.
  expect([new Set(list.seen), list.names()]).toEqual([new Set(['LOADER', 'CONTACTS']), names]);
  expect(events.mock.calls.map(([{ eventName }]) => eventName)).toContain(
    'CARD_CONTACT_LIST_LOADING',
  );

  // The forced sync is requested while the app is in the background, and the return to the
  // foreground sets it off.
  await act(async () => {
    phone.modules.AppStateMonitor.change({ place: 'background' });
    store.dispatch(setForceContactSync(true));
  });
  await act(async () => phone.modules.AppStateMonitor.change({ place: 'active' }));
  await pass(0);
  await calls[1]?.answer(whitelist());
  // The second answer names nobody, yet both people stay. Once the permission is gone, even these
  // kept people are hidden.
  expect([calls.length, list.shows(), list.names()]).toEqual([2, 'CONTACTS', names]);
  await list.change({ ...params, hasPermission: false });
  expect([list.shows(), list.names()]).toEqual(['PERMISSION_CARD', []]);
});
