import type { AppEntryMeta } from '@/session/AuthSlice';
import { entryToBegin, type LaunchSnapshot } from './launchRules';

const payment: AppEntryMeta = {
  requestContext: { appEntryRequestType: 'INTENT_PAY', entryRequestURL: 'upi://pay?pa=a@kavora' },
};
const link: AppEntryMeta = {
  requestContext: { appEntryRequestType: 'DEEPLINK', entryRequestURL: 'kavora://app/a' },
};
const resolved = (entry: AppEntryMeta) => ({ ...entry, resolveComplete: true });

const asha = { accountId: 'asha', isLoggedIn: true, isUPISessionActive: true };
const kabir = { ...asha, accountId: 'kabir' };
const newcomer = { ...asha, isUPISessionActive: false };
const snapshot = (entry?: AppEntryMeta, session = asha): LaunchSnapshot => ({
  entry,
  session,
  isOnline: true,
});

test.each([
  ['a new entry begins', undefined, snapshot(link), snapshot(), link],
  ['a new entry replaces the waiting one', payment, snapshot(link), snapshot(payment), link],
  [
    'a waiting entry still begins when the state has dropped it',
    payment,
    snapshot(),
    snapshot(payment),
    payment,
  ],
  [
    'a payment doesn’t begin again with the second report',
    undefined,
    snapshot(resolved(payment)),
    snapshot(payment),
    undefined,
  ],
  [
    'a link begins again with the second report',
    undefined,
    snapshot(resolved(link)),
    snapshot(link),
    resolved(link),
  ],
  [
    'a payment begins again when the user’s UPI is activated',
    undefined,
    snapshot(payment),
    snapshot(payment, newcomer),
    payment,
  ],
  [
    'a waiting entry is dropped when another user signs in',
    payment,
    snapshot(undefined, kabir),
    snapshot(),
    undefined,
  ],
])('%s', (_, waiting, now, before, next) => {
  expect(entryToBegin(waiting, now, before)).toEqual(next);
});
