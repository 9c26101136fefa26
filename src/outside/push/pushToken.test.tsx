/*
 * Tests that the backend always learns which user, if any, the phone's push token belongs to. The
 * tests mount `useNotification`, change the token or the session, and look at the registrations
 * that a replaced `fetch` has collected. Most go through `after`, which adds one more attempt, so
 * its result shows missing repetitions as well as needless ones. The stored record tells whether
 * the latest token has been accepted.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import { logoutRoutineCleanup } from '@/entry/logout/logoutRoutineCleanup';
import { TOKEN_EVENT } from '@/native/contracts/push';
import { phone } from '@/native/simulated/phone';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import { replaceSession, signedOutSession, updateSession } from '@/session/session';
import { loadAs } from '@/testing/phoneVariants';
import { registerForPushes } from './pushToken';
import { useNotification } from './useNotification';

const { FCM_SERVICE } = KEYCHAIN_SERVICES;

/** The registrations at the backend, each with its user and the phone's record at that moment. */
let registered: { token: string; by: string | null; record?: string }[] = [];
/** The statuses of the backend's next answers. After them, it accepts every registration. */
let statuses: number[] = [];

// An empty `statuses` gives an undefined status, which `Response` treats as 200. The body reports
// success even with a 500, so a refusal shows in the status alone.
globalThis.fetch = async (_, init) => {
  const { token } = JSON.parse(init?.body as string).actionRequestContext;
  // The users below have their account's name as `at`, so this header tells who made the call. It
  // is null when nobody is signed in.
  const by = new Headers(init?.headers).get('at');
  registered.push({ token, by, record: await readRecord() });
  return new Response(JSON.stringify({ RESPONSE: { actionSuccess: true } }), {
    status: statuses.shift(),
  });
};

const readRecord = async () => (await secureStore.get(FCM_SERVICE))?.secret;
/**
 * The first field is '0' while a token still has to be registered and '1' once that is done. Tests
 * compare the whole text, so the order of the fields matters.
 */
const record = (synced: string, token: string) =>
  `{"FCM_SYNCED_WITH_BACKEND_NEW_3":"${synced}","FCM_REGISTRATION_TOKEN_NEW":"${token}"}`;
const asha = { isLoggedIn: true, accountId: 'asha', at: 'asha' };
const kabir = { isLoggedIn: true, accountId: 'kabir', at: 'kabir' };

/** Lets something happen, tries to register the phone once more, and returns all registrations. */
async function after(happen: () => unknown) {
  // Emptied first, so that the result holds only the calls that `happen` and the extra attempt
  // have caused.
  registered = [];
  await act(async () => {
    await happen();
  });
  // Registrations run one after another, so this waits for those that have already started.
  await act(() => registerForPushes());
  return registered.map(({ token, by }) => [token, by]);
}

let close: () => Promise<void>;
async function start() {
  const wrapper = ({ children }: { children: React.ReactNode }) => (
    <Provider store={store}>{children}</Provider>
  );
  close = (await renderHook(useNotification, { wrapper })).unmount;
}

beforeEach(async () => {
  statuses = [];
  await phone.reset();
  await store.dispatch(updateSession(asha));
  phone.modules.FirebaseMessaging.change({ token: 'one' });
  // Each test begins with token 'one' registered for Asha. The single entry also shows that the
  // extra attempt in `after` makes no call when everything is up to date.
  expect(await after(start)).toEqual([['one', 'asha']]);
});
afterEach(() => close());

const restart = async () => {
  await close();
  await start();
};
/**
 * Changes the token that the phone returns when asked, and also raises the event that announces
 * it.
 */
const newToken = (token: string) => {
  phone.modules.FirebaseMessaging.change({ token });
  phone.raise('FirebaseMessaging', TOKEN_EVENT, token);
};

test('the first start registers the phone, and the next start makes no call', async () => {
  // The record says '0' while the request is on its way and turns to '1' only afterwards.
  expect(registered[0]?.record).toBe(record('0', 'one'));
  expect(await readRecord()).toBe(record('1', 'one'));
  expect(phone.calls('FirebaseMessaging', 'register')).toHaveLength(1);
  expect(await after(restart)).toEqual([]);
});

test('two tokens that arrive together are registered one after the other', async () => {
  const both = () => ['two', 'three'].forEach(newToken);
  expect(await after(both)).toEqual([
    ['two', 'asha'],
    ['three', 'asha'],
  ]);
  expect(await readRecord()).toBe(record('1', 'three'));
});

// The first 'two' is the refused attempt, and the second comes from the extra attempt in `after`.
// A refusal by the chat repeats the backend's registration too, because the record stays at '0'
// until both have accepted.
test.each<[string, () => unknown]>([
  ['the backend', () => statuses.push(500)],
  [
    'the chat',
    () => phone.reject('FreshchatSdk', 'setPushRegistrationToken', new Error('no chat')),
  ],
])('a token that %s refuses is registered again at the next attempt', async (_, refuse) => {
  refuse();
  expect(await after(() => newToken('two'))).toEqual([
    ['two', 'asha'],
    ['two', 'asha'],
  ]);
  expect(registered[1]?.record).toBe(record('0', 'two'));
  expect(await readRecord()).toBe(record('1', 'two'));
  // The token must not leak into the events of this service, not even when an error is reported.
  expect(
    JSON.stringify(phone.events.filter(({ service }) => service === 'NewRelicAgent')),
  ).not.toMatch('two');
});

const logOut = async () => {
  await store.dispatch(updateSession(signedOutSession));
  await logoutRoutineCleanup();
};

test('after a logout, the phone is registered for nobody, and then for the next user', async () => {
  // The change of session, the cleanup and the extra attempt all run here, yet only one
  // registration without a user may result.
  expect(await after(logOut)).toEqual([['one', null]]);
  expect(registered[0]?.record).toBe(record('0', 'one'));
  expect(await after(() => replaceSession(kabir))).toEqual([['one', 'kabir']]);
});

test('after a logout during a registration, the phone is registered for nobody', async () => {
  const both = async () => {
    newToken('two');
    await logOut();
  };
  // The logout begins while 'two' is being registered, so a call for Asha may come first. What
  // counts is that the last one has no user.
  expect((await after(both)).at(-1)).toEqual(['two', null]);
  expect(await readRecord()).toBe(record('1', 'two'));
});

// No cleanup runs here, so the change of session has to be enough. The token stays 'one'
// throughout, yet each change of user needs a registration.
test('after the server has ended the session, the phone is registered for nobody', async () => {
  const end = () => store.dispatch(updateSession(signedOutSession));
  expect(await after(end)).toEqual([['one', null]]);
  expect(await after(() => replaceSession(kabir))).toEqual([['one', 'kabir']]);
  expect(await after(() => replaceSession({ ...asha }))).toEqual([['one', 'asha']]);
});

test('the next start registers the phone if the app was killed during a change of user', async () => {
  // Unmounting first means that the hook can't see the session end, as if the app had been killed.
  await close();
  await store.dispatch(updateSession(signedOutSession));
  expect(await after(start)).toEqual([['one', null]]);
});

test('if the phone gives no token, this is reported, and the next start asks again', async () => {
  phone.reject('FirebaseMessaging', 'getToken', new Error('no network'));
  // No event announces this token, so the next start can find it only by asking the phone.
  phone.modules.FirebaseMessaging.change({ token: 'two' });
  await act(() => registerForPushes());
  expect(phone.events.at(-1)).toMatchObject({
    name: 'FCM_TOKEN_FETCH',
    attributes: { params: 'Error Fetching FCM token -> devMode: false' },
  });
  expect(await after(restart)).toEqual([['two', 'asha']]);
});

test('an iPhone is registered before its user has decided about notifications', async () => {
  // `loadAs` returns separate modules with a simulated phone of their own. Their calls still reach
  // the `fetch` above, so `registered` collects them as well.
  const iPhone = loadAs('ios', () => ({
    ...(require('@/app/features') as object),
    ...(require('@/app/store') as object),
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
    ...(require('./pushToken') as typeof import('./pushToken')),
  }));
  // This promise never settles, like a question that the user leaves open. If the registration
  // waited for it, the `await` below would never finish.
  iPhone.phone.answer('Permissions', 'requestNotifications', new Promise(() => undefined));
  iPhone.phone.modules.FirebaseMessaging.change({ token: 'of an iPhone' });
  registered = [];
  await iPhone.registerForPushes();
  expect(registered).toMatchObject([{ token: 'of an iPhone' }]);
  // The user must not be asked again because of a new token.
  await iPhone.registerForPushes('another');
  expect(iPhone.phone.calls('Permissions', 'requestNotifications')).toHaveLength(1);
  // The phone of the other tests, which was started in `beforeEach`, hasn't been asked for this
  // permission.
  expect(phone.calls('Permissions', 'requestNotifications')).toEqual([]);
});
