/*
 * Checks which addresses count as allowed to request a transaction's state, and which id is read
 * from their query.
 */
import { checkIfUrlIsTxnUrl, getTxnIdFromTxnUrl } from './transactionAddress';

/**
 * The last two values never exclude a page, so listing them here must change nothing.
 */
const excluded = ['LEDGER', 'TRANSACTION', 'upiRequestId'];

test.each([
  ['/homepage', true],
  ['/txn/details_v3', true],
  ['/txn/details_v3?source=LEDGER', false],
  ['/txn/details_v2?transactionId=1&source=LEDGER', false],
  ['/txn/details_v3?source=PUSH', true],
  ['/txn/details_v3?source=TRANSACTION', true],
  ['/txn/details_v3?source=upiRequestId', true],
  ['/txn/history_v3?source=LEDGER', true],
])('checkIfUrlIsTxnUrl(%p) with excluded sources is %p', (address, answer) => {
  expect(checkIfUrlIsTxnUrl(address, excluded)).toBe(answer);
  // Without a list no source is excluded, so even `source=LEDGER` passes.
  expect(checkIfUrlIsTxnUrl(address)).toBe(true);
});

// If both parameters are present, the later one wins. Text after a second question mark is
// ignored.
test.each([
  ['/txn/details_v3?transactionId=1&upiRequestId=2', '2'],
  ['/txn/details_v3?upiRequestId=2&transactionId=1&source=x', '1'],
  ['/txn/details_v3?a=1?transactionId=1', ''],
  ['/txn/details_v3', ''],
])('getTxnIdFromTxnUrl(%p) is %p', (address, id) => {
  expect(getTxnIdFromTxnUrl(address)).toBe(id);
});
