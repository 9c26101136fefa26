/*
 * Checks how pages are sorted while the app is open for a payment but still locked, and which of
 * them come back after the unlocking. Both functions work on plain route objects, so no app has to
 * be started.
 */
import { Routes } from '@/navigation/Routes';
import { accessBeforeCheck, pagesToReopen } from './paymentPages';

const { Home, UPIRoute } = Routes;
/**
 * Fills in what a page polls for: TRANSACTION makes a Home page shown, while DEVICE_BINDING leaves
 * it hidden.
 */
const waitFor = (pollingType: string) => ({ requestContext: { pollingContext: { pollingType } } });

// The route is judged before its params, so the address of a receipt is shown on Home but hidden
// in a pushed message. On Home only the path counts, which is why the same address in the query of
// /profile doesn't help.
test.each<[string, string, object | undefined, string]>([
  ['an amount page', Routes.AmountInputV2, { url: '/txn/amt/v3' }, 'SHOWN'],
  ['an amount page of the server', Routes.AmountInput, { url: '/txn/amt' }, 'SHOWN'],
  ['the choice of an account', Routes.ChooseToPay, undefined, 'SHOWN'],
  ['the sheet after a decline', Routes.BuisnessDeclineBottomSheet, undefined, 'SHOWN'],
  ['the question whether to cancel', Routes.ErrorScreen, undefined, 'SHOWN'],
  ['a payment', UPIRoute, { transactionMode: 'UPI' }, 'KEPT'],
  ['the result after a wait for the bank', UPIRoute, { refreshPage: 'HARD_REFRESH' }, 'KEPT'],
  ['a wait for the bank', Home, { url: '/txn/wait', ...waitFor('TRANSACTION') }, 'SHOWN'],
  ['a receipt', Home, { url: '/txn/details_v3?transactionId=1' }, 'SHOWN'],
  ['a result for another app', Home, { url: '/a', intentCloseData: {} }, 'SHOWN'],
  ['the login page', Home, { url: '/login?ret=a' }, 'SHOWN'],

  ['the home tab', Routes.BottomTab, undefined, 'HIDDEN'],
  ['the profile', Home, { url: '/profile' }, 'HIDDEN'],
  ['a page with a receipt in its query', Home, { url: '/profile?ret=/txn/details_v3' }, 'HIDDEN'],
  ['a page without an address', Home, undefined, 'HIDDEN'],
  ['a wait for device binding', Home, { url: '/wait', ...waitFor('DEVICE_BINDING') }, 'HIDDEN'],
  ['a reward', UPIRoute, { transactionMode: 'REWARDS' }, 'HIDDEN'],
  ['earlier payments to the payee', Routes.P2PTxnBottomSheet, undefined, 'HIDDEN'],
  ['the search', Routes.SearchScreen, undefined, 'HIDDEN'],
  ['the scanner', Routes.ScanAndPay, undefined, 'HIDDEN'],
  ['a pushed message', Routes.InAppNotificationScreen, { url: '/txn/details_v3' }, 'HIDDEN'],
])('before the app is unlocked, %s (%s, %j) is %s', (_, name, params, access) => {
  expect(accessBeforeCheck({ name, params })).toBe(access);
});

test('after the unlocking, a payment opens again only if no other page had covered it', () => {
  const payment = { name: UPIRoute, key: 'a', params: {} };
  const page = { name: Home, key: 'b', params: {} };
  // At index 0 of two routes, the payment is covered and dropped. At index 1 it is the last one,
  // and stays.
  expect(pagesToReopen([payment, page])).toEqual([page]);
  expect(pagesToReopen([page, payment])).toEqual([page, payment]);
});
