/*
 * Checks which placeholder each path gets, and the helper that fills their lists.
 */
import { updateBottomTabConfig } from '@/navigation/bottomTabConfig';
import { pushItemNTimes } from './builtInPages';
import { fetchMockDataFromURL, registerPlaceholderPage } from './placeholderPages';

test('every path has a placeholder page', async () => {
  const cash = { name: 'cash', icon: 'Gift', initialUrl: '/cash/home' };
  updateBottomTabConfig({ initialRouteName: 'cash', items: [cash] });
  const amountPage = { 'REQUEST-ID': 'AMOUNT', RESPONSE: { slots: [] } };
  registerPlaceholderPage('/txn/amt', async () => amountPage);

  // Paths are compared whole: `/txn/amt?a=1` doesn't match the registered `/txn/amt` and gets the
  // bank selection, like any unknown path.
  const paths = ['/homepage', '/cash/home', '/txn/amt', '/txn/amt?a=1', '/other'];
  const load = (path: string) =>
    new Promise((resolve) => {
      // The page arrives only through the callback, so a promise is wrapped around it.
      fetchMockDataFromURL(path, (page) => resolve(page['REQUEST-ID']));
    });
  expect(await Promise.all(paths.map(load))).toEqual([
    'HOMEPAGE_MOCK',
    'CASH_TAB_MOCK',
    'AMOUNT',
    'BANK_SELECTION_MOCK',
    'BANK_SELECTION_MOCK',
  ]);
});

test('pushItemNTimes repeats one item', () => {
  const item = {};
  const items = pushItemNTimes(item, 3);
  expect(items).toHaveLength(3);
  // A set tells objects apart by identity, so three equal copies would leave three entries instead
  // of one.
  expect(new Set(items)).toEqual(new Set([item]));
  expect(pushItemNTimes(item, -1)).toEqual([]);
});
