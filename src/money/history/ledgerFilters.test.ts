import type { FilterFormData } from '@/serverPages/forms/filter/filterRules';
import {
  filterLabels,
  filterQueryOf,
  monthSeconds,
  withoutFilter,
  type FilterQuery,
} from './ledgerFilters';

const [success, failed, paid, card] = ['Success', 'Failed', 'Paid', 'HDFC Bank CC 1234'].map(
  (title) => ({ id: title, title }),
);
const chosen: FilterFormData = { method: [card!], status: [success!, failed!], type: paid };

test.each<[string, FilterFormData, string[]]>([
  ['Paid', { method: [card!], status: [success!, failed!] }, [card!.title, 'Success', 'Failed']],
  ['Success', { ...chosen, status: [failed!] }, [card!.title, 'Failed', 'Paid']],
  [card!.title, { status: [success!, failed!], type: paid }, ['Success', 'Failed', 'Paid']],
])('removing the filter "%s" keeps the others', (label, left, labels) => {
  const taps: FilterFormData = { ...chosen, dateRange: null };
  expect(withoutFilter(taps, label)).toEqual(left);
  expect(filterLabels(left)).toEqual(labels);
});

const account = (bankName: string, maskAccountNumber: string): FilterQuery => ({
  bankAndMaskNumberArray: [{ bankName, maskAccountNumber }],
});

test.each<[field: string, label: string, FilterQuery]>([
  ['method', 'HDFC Bank 1234', account('HDFC Bank', '1234')],
  ['method', 'HDFC Bank CC 1234', account('HDFC Bank', '1234')],
  ['method', 'Nashik DCCB CC 1234', account('Nashik DCCB', '1234')],
  ['method', 'Kotak  Bank  1234', account('Kotak  Bank ', '1234')],
  ['status', 'Pending', { status: ['PENDING'] }],
  ['type', 'Paid', { entryType: 'DEBIT' }],
  ['type', 'Received', { entryType: 'CREDIT' }],
  ['type', 'Cashback', { rewards: true }],
  ['type', 'Self pay', { isSelfPay: true }],
  ['dateRange', 'Last 1 month', { dateRange: 11 * monthSeconds }],
  ['dateRange', 'Last 3 months', { dateRange: 9 * monthSeconds }],
  ['dateRange', 'Last 6 months', { dateRange: 6 * monthSeconds }],
  ['dateRange', 'Last 1 year', { dateRange: 0 }],
])('the %s filter "%s" is turned into its query', (name, title, query) => {
  const option = { id: '1', title };
  const isSingle = name === 'type' || name === 'dateRange';
  expect(filterQueryOf({ [name]: isSingle ? option : [option] }, 12 * monthSeconds)).toEqual({
    bankAndMaskNumberArray: [],
    status: [],
    ...query,
  });
});
