import {
  createPaginationRequestContext,
  createRecentTxnRequestContext,
  creatPendingTxnRequestContext,
} from './ledgerRequests';

const ledger = { type: 'KVUPI__TRANSACTION', from: 'APP', limit: 30 };

test.each([
  [
    'newer transactions',
    createRecentTxnRequestContext(30, 7),
    [{ ...ledger, policy: 'FRESH', orderBy: 'ASC', fromTimestampMilli: 7 }],
  ],
  [
    'newer transactions without a time',
    createRecentTxnRequestContext(30, 0),
    [{ ...ledger, policy: 'FRESH', orderBy: 'ASC' }],
  ],
  [
    'older transactions',
    createPaginationRequestContext(7, 30),
    [{ ...ledger, policy: 'FRESH', orderBy: 'DESC', toTimestampMilli: 7 }],
  ],
  [
    'older transactions without a time',
    createPaginationRequestContext(undefined, 30),
    [{ ...ledger, policy: 'FRESH', orderBy: 'DESC' }],
  ],
  [
    'given transactions',
    creatPendingTxnRequestContext(['T1'], 30),
    { ...ledger, policy: 'RECONCILIATION', transactionIds: ['T1'] },
  ],
])('%s are requested from the server', (_, request, sent) => {
  expect(request).toStrictEqual(sent);
});
