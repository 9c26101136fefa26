/*
 * Checks when the hook asks the server for the contacts who can be invited, and which names and
 * flags it shows afterwards. The hook runs against the simulated phone, the app's store and
 * database, and a replaced `fetch` that records request bodies in `asked` and replies with
 * whatever `answer` holds. The clock is fake, so a test sets up the phone, opens the hook and then
 * has to move time on with `pass` before it can expect a result. `leaveBehind` must run before
 * `open`, because the hook starts by itself as soon as it is rendered.
 */
import { act, renderHook } from '@testing-library/react-native';
import '@/app/features';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { ContactTable } from '@/db/tables';
import type { AppStateName } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import type { ActionResponse } from '@/network/wire/answer';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { userSignedOut } from '@/session/session';
import { setForceContactSync } from './ContactsSlice';
import { useContactSyncPolling } from './useContactSyncPolling';

const HOUR = 3_600_000;
const RAVI = '9876500001';
const MEERA = '9876500002';
const STRANGER = '9876599999';
/** The phone book has this number twice, in two forms. */
const NISHA = '9876500008';

/**
 * Without arguments, this is an answer with an empty list. That differs from an answer without
 * `dataSyncResponses`, which brings no list at all.
 */
const named = (...numbers: string[]): ActionResponse => ({
  actionSuccess: true,
  dataSyncResponses: [
    {
      type: 'KVCBC__WHITELISTED_CONTACTS',
      whitelistedContacts: numbers.map((mobileNumber) => ({ mobileNumber })),
    },
  ],
});

/** The bodies of the requests to the server. */
const asked: unknown[] = [];
let answer: (signal?: AbortSignal | null) => Promise<Response>;
const answerWith = (RESPONSE: ActionResponse, status = 200) => {
  answer = async () => new Response(JSON.stringify({ RESPONSE }), { status });
};
/**
 * This promise never resolves. It rejects when the caller aborts the request, so loading can end
 * only if the caller gives up by itself.
 */
const silence: typeof answer = (signal) =>
  new Promise((_, reject) => {
    signal?.addEventListener('abort', () => reject(new Error('aborted')));
  });

const contacts = phone.modules.ContactsModule;
const isForced = () => store.getState().ContactSync.forceContactSync;
const fetchTime = () => keyValueStore.get('LAST_CONTACT_FETCH_TIME');
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const goTo = (place: AppStateName) =>
  act(async () => phone.modules.AppStateMonitor.change({ place }));

beforeEach(async () => {
  // These three stay real, so work that relies on them can go on while the clock stands still.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  await phone.reset();
  await keyValueStore.clearAll();
  await database.write((db) => db.delete(ContactTable));
  phone.modules.Permissions.change({ results: { 'android.permission.READ_CONTACTS': 'granted' } });
  store.dispatch(setForceContactSync(false));
  store.dispatch(updateInternetConnection(true));
  asked.length = 0;
  answerWith(named(MEERA, STRANGER, RAVI));
  // The body is recorded before the answer is awaited, so a request that fails or stays silent
  // counts too. `answer` is looked up at each call, which lets a test change it midway.
  globalThis.fetch = async (_, init) => {
    asked.push(JSON.parse(init?.body as string));
    return answer(init?.signal);
  };
});
afterEach(() => jest.useRealTimers());

async function open() {
  const { result, unmount } = await renderHook(() => useContactSyncPolling(true));
  return {
    unmount,
    isLoading: () => result.current.isLoading,
    isError: () => result.current.isError,
    names: () => result.current.whitelistedContacts.map(({ displayName }) => displayName),
  };
}

/** Creates the marks and the fetch time that an earlier visit has stored. */
async function leaveBehind(marks: string[], age: number): Promise<void> {
  await contacts.calls.syncContacts();
  await contacts.calls.updateContacts(
    marks.map((sanitizedNumber) => ({ sanitizedNumber, isWhitelisted: true })),
  );
  await keyValueStore.set('LAST_CONTACT_FETCH_TIME', String(Date.now() - age));
}

test.each([
  ['as soon as the phone has copied its contacts', 'atOnce', 1000],
  ['once a slow phone has copied its contacts', 'slow', 5000],
  ['after a time limit if the phone does not report its copy', 'unnoticed', 15_000],
  ['after a time limit if the phone fails to copy its contacts', 'fails', 15_000],
] as const)('the server is asked %s', async (_, copying, at) => {
  contacts.change({ copying });
  const sync = await open();
  // The slow phone, for example, gets 4999 ms here and must still be loading without a request.
  // The next millisecond ends the wait.
  await pass(at - 1);
  expect([sync.isLoading(), asked.length]).toEqual([true, 0]);
  await pass(1);
  // After the wait, the request and the storing of its list still run as promises. This lets them
  // finish without moving the clock, so the fetch time below equals the current time.
  await pass(0);
  expect([sync.isLoading(), sync.isError()]).toEqual([false, false]);
  // A name shows only if the phone has copied that contact. The stranger is not in the phone book
  // and drops out, and after a failed copy nobody is left, although the server has named three
  // numbers.
  expect(sync.names()).toEqual(copying === 'fails' ? [] : ['Meera Iyer', 'Ravi Menon']);
  expect(asked).toEqual([
    {
      actionRequestContext: { type: 'SYNC_DATA_REQUEST' },
      dataSyncRequests: [{ type: 'KVCBC__WHITELISTED_CONTACTS', phoneNo: '' }],
    },
  ]);
  expect(await fetchTime()).toBe(String(Date.now()));
});

// At 23 hours the stored marks are still used, and at 25 hours they are too old. Without marks,
// even a fetch from an hour ago doesn't prevent a request. Nisha disappears in the second case
// because the new list replaces the old marks.
test.each([
  { marks: [RAVI, NISHA], age: 23 * HOUR, requests: 0, names: ['Nisha Patel', 'Ravi Menon'] },
  { marks: [NISHA], age: 25 * HOUR, requests: 1, names: ['Meera Iyer', 'Ravi Menon'] },
  { marks: [], age: HOUR, requests: 1, names: ['Meera Iyer', 'Ravi Menon'] },
])(
  'with $marks.length marks that are $age ms old, the server is asked $requests times',
  async ({ marks, age, ...expected }) => {
    await leaveBehind(marks, age);
    const sync = await open();
    await pass(1000);
    expect({ requests: asked.length, names: sync.names() }).toEqual(expected);
    expect(sync.isLoading()).toBe(false);
  },
);

test('the server is asked again if the phone could not mark the contacts of its list', async () => {
  await leaveBehind([NISHA], 25 * HOUR);
  // This has to follow `leaveBehind`, which calls `updateContacts` itself and would meet the
  // rejection.
  phone.reject('ContactsModule', 'updateContacts', new Error('busy'));
  const sync = await open();
  await pass(1000);
  await sync.unmount();
  const next = await open();
  await pass(1000);
  expect(asked).toHaveLength(2);
  expect(next.names()).toEqual(['Meera Iyer', 'Ravi Menon']);
});

test('after a change of the phone book, the server is asked when the user comes back', async () => {
  await leaveBehind([NISHA], HOUR);
  const sync = await open();
  await pass(1000);
  await goTo('background');
  // The hook looks at the flag when the app's focus changes, so setting it in the background sends
  // nothing yet.
  await act(async () => store.dispatch(setForceContactSync(true)));
  expect(asked).toHaveLength(0);
  await goTo('active');
  await pass(0);
  expect(asked).toHaveLength(1);
  expect(sync.names()).toEqual(['Meera Iyer', 'Ravi Menon']);
  expect(isForced()).toBe(false);

  // An empty list replaces the last one and its marks.
  answerWith(named());
  await goTo('background');
  await act(async () => store.dispatch(setForceContactSync(true)));
  await goTo('active');
  await pass(0);
  expect(sync.names()).toEqual([]);
  await sync.unmount();
  await open();
  await pass(1000);
  // Two requests come from the forced fetches and one from reopening. The last shows that the
  // empty list has removed the marks, because a recent list with marks would have been used again.
  expect(asked).toHaveLength(3);
});

describe('loading ends, and the last list stays', () => {
  test.each([
    ['the server fails', () => answerWith({}, 500), { isError: true, isForced: false }],
    ['the server is silent', () => (answer = silence), { isError: true, isForced: false }],
    [
      'no list comes',
      () => answerWith({ actionSuccess: true }),
      { isError: false, isForced: false },
    ],
    [
      'the server refuses',
      () => answerWith({ ...named(), actionSuccess: false }),
      { isError: false, isForced: false },
    ],
    [
      'there is no network',
      () => store.dispatch(updateInternetConnection(false)),
      // The server hasn't been asked, so the next fetch still has to do that.
      { isError: false, isForced: true },
    ],
  ])('when %s', async (_, fail, expected) => {
    await leaveBehind([RAVI], HOUR);
    const sync = await open();
    await pass(1000);
    // The first visit has shown Ravi from his stored mark, without a request. Failing only now
    // means that the forced fetch alone meets the problem.
    fail();
    await goTo('background');
    await act(async () => store.dispatch(setForceContactSync(true)));
    await goTo('active');
    await pass(120_000);
    expect([sync.isLoading(), sync.names()]).toEqual([false, ['Ravi Menon']]);
    expect({ isError: sync.isError(), isForced: isForced() }).toEqual(expected);
  });
});

test.each([
  ['the screen was closed', async ({ unmount }: Awaited<ReturnType<typeof open>>) => unmount()],
  ['the user has signed out', async () => act(async () => store.dispatch(userSignedOut()))],
])('an answer that comes after %s is ignored', async (_, leave) => {
  const late = Promise.withResolvers<Response>();
  answer = () => late.promise;
  const sync = await open();
  await pass(1000);
  expect(asked).toHaveLength(1);
  await leave(sync);
  // The flag is raised while the answer is still on its way. A fetch that ends normally clears it,
  // so a flag that is still set at the end shows that the late answer was not processed.
  await act(async () => store.dispatch(setForceContactSync(true)));
  late.resolve(new Response(JSON.stringify({ RESPONSE: named(RAVI) })));
  await pass(60_000);
  expect(sync.names()).toEqual([]);
  expect([await fetchTime(), isForced(), asked.length]).toEqual([null, true, 1]);
});
