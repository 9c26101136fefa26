import { store } from '@/app/store/store';
import { phone } from '@/native/simulated/phone';
import { services } from '@/platform/services/services';
import { secureStore } from '@/platform/storage/secureStore';
import { findAppPin } from './appPin';
import { fetchStateORStoreSession } from './fetchStateORStoreSession';
import { getSession } from './getSession';
import { retrieveSession } from './sessionStorage';
import { updateLandingPageContext } from './updateLandingPageContext';
import { updateSession } from './updateSession';

const session = { isLoggedIn: true, accountId: 'account', at: 'access' };

test('a new session is in force at once and found again by the next launch', async () => {
  expect(await fetchStateORStoreSession()).toBeNull();
  await store.dispatch(updateSession(session));
  expect(getSession()).toEqual(session);
  expect(await retrieveSession()).toEqual(session);
});

test('a landing that the user must unlock starts the check once', async () => {
  const authenticateUser = jest.fn();
  services.register('authenticateUser', authenticateUser);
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
