import { store } from '@/app/store';
import { signedOutSession, updateSession } from '@/session/session';
import { followSession, hasCallerLeft, noteCaller } from './caller';

const begin = (accountId: string) => store.dispatch(updateSession({ isLoggedIn: true, accountId }));

test('only the newest login counts, even if the session ends before its answer', async () => {
  await begin('asha');
  const call = noteCaller();
  const older = noteCaller(true);
  const newer = noteCaller(true);
  expect([call, older, newer].map(hasCallerLeft)).toEqual([false, true, false]);
  await store.dispatch(updateSession(signedOutSession));
  expect([call, older, newer].map(hasCallerLeft)).toEqual([true, true, false]);

  await begin('kabir');
  followSession(newer);
  expect([call, older, newer].map(hasCallerLeft)).toEqual([true, true, false]);
  await begin('asha');
  expect(hasCallerLeft(newer)).toBe(true);
});
