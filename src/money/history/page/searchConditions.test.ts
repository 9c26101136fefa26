/*
 * Checks the search conditions by running them on a real database with five payments. These are
 * written once and only read afterwards, so the cases can share them. One table covers the filters
 * without text, the other covers texts with and without filters, and each case is repeated for
 * recharges only.
 */
import '@/app/features';
import { asc } from 'drizzle-orm';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import type { FilterQuery } from '../ledgerFilters';
import { TransactionRepository } from '../TransactionRepository';
import { searchCondition } from './searchConditions';

/**
 * Three payments share this payee's number, so a search for its digits finds "got" too, although
 * the name that counts there is the payer's.
 */
const meera = { payeeName: 'Meera Iyer', payeeContactNumber: '9876500002' };
const state = { payerBankName: 'State Bank', payerBankMaskedAccountNumber: 'XX1001' };
const hdfc = { payeeBankName: 'HDFC Bank', payeeBankMaskedAccountNumber: 'XX1002' };

/**
 * The keys become the ids, and the position gives the timestamp, from 1 for "paid" to 5 for
 * "self".
 */
const payments: Record<string, Partial<TxnDetailsItem>> = {
  paid: { entryType: 'DEBIT', status: 'SUCCESS', ...meera, ...state, rewardsCashback: 0 },
  got: { entryType: 'CREDIT', status: 'SUCCESS', payerName: 'Ravi 98', ...meera, ...hdfc },
  bill: { entryType: 'DEBIT', status: 'PENDING', payeeName: 'ÉTé Airtel', paymentSource: 'BILLS' },
  asked: { entryType: 'REQUESTED', status: 'REQUESTED', ...meera },
  self: { entryType: 'DEBIT', status: 'FAILED', payeeName: 'Self pay', rewardsCashback: 5 },
};

beforeAll(() =>
  TransactionRepository.writeTransactionsToDb(
    Object.entries(payments).map(([transactionId, payment], index) => ({
      transactionId,
      epochTimestamp: index + 1,
      ...payment,
    })),
  ),
);

/**
 * Returns the ids of the matching payments from oldest to newest, or '' if there are none.
 */
async function found(text: string, filters?: FilterQuery, source?: string): Promise<string> {
  const rows = await database.read((db) =>
    db
      .select({ id: Transaction.id })
      .from(Transaction)
      .where(searchCondition(text, filters, source))
      .orderBy(asc(Transaction.epochTimestamp)),
  );
  return rows.map(({ id }) => id).join(' ');
}

const onAccounts = (...accounts: [bankName: string, maskAccountNumber: string][]): FilterQuery => ({
  bankAndMaskNumberArray: accounts.map(([bankName, maskAccountNumber]) => ({
    bankName,
    maskAccountNumber,
  })),
});

// A status only has to contain the text, so "FAIL" finds "FAILED". The date 3 includes the payment
// with timestamp 3. Of an account number only the last two digits count, so "2310" doesn't find
// XX1001, although "10" occurs in it. For outgoing payments only the payer's account is compared,
// so "DEBIT" with the HDFC account finds nothing.
test.each<[FilterQuery, string]>([
  [{ status: ['PENDING', 'FAIL'] }, 'bill self'],
  [{ rewards: true }, 'self'],
  [{ isSelfPay: true }, 'self'],
  [{ entryType: 'CREDIT' }, 'got'],
  [{ dateRange: 3 }, 'bill asked self'],
  [onAccounts(['State Bank', '1001']), 'paid'],
  [onAccounts(['State Bank', '1002']), ''],
  [onAccounts(['State Bank', '2310']), ''],
  [onAccounts(['State Bank', '1001'], ['HDFC Bank', '1002']), 'paid got'],
  [{ entryType: 'DEBIT', ...onAccounts(['HDFC Bank', '1002']) }, ''],
  [{ entryType: 'DEBIT', status: ['SUCCESS'] }, 'paid'],
])('the filter %j finds "%s"', async (filters, ids) => {
  expect(await found('', filters)).toBe(ids);
  // "bill" is the only payment with the source "BILLS", so it is the most that can remain.
  expect(await found('', filters, 'BILLS')).toBe(ids.includes('bill') ? 'bill' : '');
});

// Without filters the text must occur as typed, so "iyer mee" finds nothing, while with filters
// its words may stand in any order. "a_r" finds "Airtel" only without filters, where "_" matches
// any character. "meera" doesn't find "asked", because names are only compared in incoming and
// outgoing payments.
test.each([
  ['meera', 'paid', 'paid'],
  ['iyer mee', '', 'paid'],
  ['RAV', 'got', 'got'],
  ['été', 'bill', 'bill'],
  ['ÉTÉ', 'bill', 'bill'],
  ['a_r', 'bill', ''],
  ["'; DROP", '', ''],
  ['98765', 'paid got asked', 'paid got asked'],
  ['98', 'paid got asked', 'paid got asked'],
  ['98765 00002 ', 'paid got asked', 'paid got asked'],
  ['+919876500002', 'paid got asked', 'paid got asked'],
  ['+91', 'paid got asked', 'paid got asked'],
  ['+449876500002', '', ''],
  ['e', 'paid bill self', 'paid bill self'],
])('the text "%s" finds "%s", and with filters "%s"', async (text, anywhere, withinFilters) => {
  expect(await found(text)).toBe(anywhere);
  // The date 0 excludes no payment here, but its presence selects the search that is used while
  // filters are active.
  expect(await found(text, { dateRange: 0 })).toBe(withinFilters);
  expect(await found(text, undefined, 'BILLS')).toBe(anywhere.includes('bill') ? 'bill' : '');
});
