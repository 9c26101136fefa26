import type { AppEntryMeta } from '@/session/AuthSlice';
import { entryToBegin, type LaunchView } from './launchRules';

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
const view = (entry?: AppEntryMeta, session = asha): LaunchView => ({
  entry,
  session,
  isOnline: true,
});

test.each([
  ['a new entry', undefined, view(link), view(), link],
  ['a newer entry than the waiting one', payment, view(link), view(payment), link],
  ['a waiting entry that the state has dropped', payment, view(), view(payment), payment],
  ['a payment, told a second time', undefined, view(resolved(payment)), view(payment), undefined],
  ['a link, told a second time', undefined, view(resolved(link)), view(link), resolved(link)],
  ['a payment whose user can pay now', undefined, view(payment), view(payment, newcomer), payment],
  ['an entry of another user', payment, view(undefined, kabir), view(), undefined],
])('%s', (_, waiting, now, before, next) => {
  expect(entryToBegin(waiting, now, before)).toEqual(next);
});
