import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { secureStore } from '@/platform/storage/secureStore';
import { upcalls } from '@/platform/upcalls/upcalls';
import { findAppPin } from './appPin';
import { updateLandingPageContext } from './AuthSlice';
import {
  fetchSession,
  fetchStateORStoreSession,
  getSession,
  presentUser,
  signedOutSession,
  updateSession,
  watchForReset,
} from './session';
import { retrieveSession, storeSession } from './sessionStorage';

const session = { isLoggedIn: true, accountId: 'account', at: 'access', rt: 'refresh' };

beforeEach(() => phone.reset());

test('a new session applies at once, and the next launch finds it', async () => {
  expect(await fetchStateORStoreSession()).toBeNull();
  await store.dispatch(updateSession(session));
  expect(getSession()).toEqual(session);
  expect(await retrieveSession()).toEqual(session);
});

test('a user who comes back after the end of a session begins a new one, but has not left', async () => {
  await store.dispatch(updateSession(session));
  const before = presentUser();
  const hasUserLeft = watchForReset();
  await store.dispatch(updateSession(signedOutSession));
  await store.dispatch(updateSession(session));
  expect(presentUser()).not.toBe(before);
  expect(hasUserLeft()).toBe(false);
});

test('a landing page that needs an unlocked app starts the check of the user once', async () => {
  const authenticateUser = jest.fn();
  upcalls.register('authenticateUser', authenticateUser);
  await store.dispatch(updateLandingPageContext({ invokeBiometric: false }));
  expect(authenticateUser).not.toHaveBeenCalled();
  await store.dispatch(updateLandingPageContext({ invokeBiometric: true }));
  expect(authenticateUser).toHaveBeenCalledTimes(1);
  expect(store.getState().Auth.landingPageAction).toEqual({ invokeBiometric: true });
});

test('an unreadable app PIN is not taken for a missing one', async () => {
  expect(await findAppPin()).toBe('none');
  await secureStore.set('KvMpinPerm', 'KvMpinPerm', '1234');
  expect(await findAppPin()).toBe('present');
  phone.reject('SecureStorage', 'get', new Error('locked'));
  expect(await findAppPin()).toBe('unreadable');
});

test('the app is signed out until somebody has signed in', async () => {
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(signedOutSession);
});

test.each([
  ['no `isLoggedIn`', { at: 'access' }],
  ['an unreadable token', { ...session, at: 5 }],
])('a stored session with %s counts as signed out', async (_, stored) => {
  await storeSession(stored as never);
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(signedOutSession);
});

test('a phone that doesn’t answer delays the session by a few seconds only, and not the next time', async () => {
  await storeSession(session);
  jest.useFakeTimers();
  phone.delay('AuthModule', 'getSession', 1e8);
  void store.dispatch(fetchSession());
  await jest.advanceTimersByTimeAsync(5000);
  expect(getSession()).toEqual(session);

  phone.answer('AuthModule', 'getSession', null);
  phone.delay('SecureStorage', 'get', 1e8);
  void store.dispatch(fetchSession());
  await jest.advanceTimersByTimeAsync(5000);
  expect(getSession()).toEqual(signedOutSession);

  phone.answer('AuthModule', 'getSession', null);
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(session);
  jest.useRealTimers();
});

test('a session that could not be read is still there for the next launch', async () => {
  await storeSession(session);
  phone.answer('AuthModule', 'getSession', null);
  phone.reject('SecureStorage', 'get', new Error('no answer'));
  await store.dispatch(fetchSession());
  // The server answers as if nobody were signed in.
  await store.dispatch(updateSession(signedOutSession));
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(session);

  await store.dispatch(updateSession(signedOutSession));
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(signedOutSession);
});

test.each([
  ['is there', () => undefined],
  ['is missing', () => phone.answer('AuthModule', 'getSession', null)],
  ['can’t be read', () => phone.answer('AuthModule', 'getSession', '{"isLoggedIn":')],
  ['can’t be fetched', () => phone.reject('AuthModule', 'getSession', new Error('broken'))],
])(
  'the session is found if the native copy %s, and no event contains its tokens',
  async (_, act) => {
    await storeSession(session);
    act();
    await store.dispatch(fetchSession());
    expect(getSession()).toEqual(session);
    const reported = phone.events.filter(({ name }) => name === 'SESSION_FETCH_COMPLETE');
    expect(reported).toHaveLength(1);
    expect(JSON.stringify(reported)).not.toMatch(/access|refresh/);
  },
);
