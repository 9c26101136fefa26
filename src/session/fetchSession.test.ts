import { store } from '@/app/store/store';
import { phone } from '@/native/simulated/phone';
import { fetchSession, signedOutSession } from './fetchSession';
import { getSession } from './getSession';
import { storeSession } from './sessionStorage';

const session = { isLoggedIn: true, accountId: 'account', at: 'access', rt: 'refresh' };

beforeEach(() => phone.reset());

test('who has never signed in is signed out', async () => {
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(signedOutSession);
});

test.each([
  ['no flag', { at: 'access' }],
  ['an unreadable token', { ...session, at: 5 }],
])('a stored session with %s counts as signed out', async (_, stored) => {
  await storeSession(stored as never);
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(signedOutSession);
});

test('a phone that stays silent holds the session up for seconds only, and no later one', async () => {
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

test.each([
  ['is there', () => undefined],
  ['is missing', () => phone.answer('AuthModule', 'getSession', null)],
  ['can’t be read', () => phone.answer('AuthModule', 'getSession', '{"isLoggedIn":')],
  ['can’t be had', () => phone.reject('AuthModule', 'getSession', new Error('broken'))],
])('the session is found where the native copy %s, and no event has its tokens', async (_, act) => {
  await storeSession(session);
  act();
  await store.dispatch(fetchSession());
  expect(getSession()).toEqual(session);
  const reported = phone.events.filter(({ name }) => name === 'SESSION_FETCH_COMPLETE');
  expect(reported).toHaveLength(1);
  expect(JSON.stringify(reported)).not.toMatch(/access|refresh/);
});
