import {
  createPaginationRequestContext,
  createRecentTxnRequestContext,
  creatPendingTxnRequestContext,
} from '@/serverPages/pages/fetch/ledgerRequests';
import { historyCardAction, p2pHistoryAction } from './receiptActions';
import { formatTxnList, getFailCardData } from './transactionList';

const ledger = { type: 'KVUPI__TRANSACTION', from: 'APP', limit: 30 };

test.each([
  [
    createRecentTxnRequestContext(30, 7),
    [{ ...ledger, policy: 'FRESH', orderBy: 'ASC', fromTimestampMilli: 7 }],
  ],
  [createRecentTxnRequestContext(30, 0), [{ ...ledger, policy: 'FRESH', orderBy: 'ASC' }]],
  [
    createPaginationRequestContext(7, 30),
    [{ ...ledger, policy: 'FRESH', orderBy: 'DESC', toTimestampMilli: 7 }],
  ],
  [
    createPaginationRequestContext(undefined, 30),
    [{ ...ledger, policy: 'FRESH', orderBy: 'DESC' }],
  ],
  [
    creatPendingTxnRequestContext(['T1'], 30),
    { ...ledger, policy: 'RECONCILIATION', transactionIds: ['T1'] },
  ],
])('request %#', (request, sent) => {
  expect(request).toStrictEqual(sent);
});

const receipt =
  '/txn/details_v2?transactionId=T1&showOverlayNudge=false&overlayNudgeType=TRANSACTION_DETAILS&source=HISTORY';

test.each([
  [historyCardAction({ id: 'T1', upiRequestId: 'K1' }), receipt, 'UPITxnClicked'],
  [
    historyCardAction({ id: 'T1', upiRequestId: 'K1', paymentSource: 'BILLS' }),
    '/bills/transaction/version2/detail/v1?upiRequestId=K1',
    'UPITxnClicked',
  ],
  [p2pHistoryAction('T1'), receipt, 'P2P_HSITORY'],
])('receipt %#', (action, url, ck) => {
  expect(action).toMatchObject({ type: 'NAVIGATION', url, tracking: { ck } });
  expect(historyCardAction({}).tracking?.iid).not.toBe(action.tracking?.iid);
});

test('a header stands above the first transaction of each month', () => {
  const [january, december] = [{ title: "January '25" }, { title: "December '24" }];
  const row = (id: string, month: number) => ({
    id,
    epochTimestamp: new Date(2025, month, 5).getTime(),
  });
  const [c, b, a] = [row('c', 0), row('b', 0), row('a', -1)];
  expect(formatTxnList([c, b, a])).toEqual([january, c, b, december, a]);
  expect(formatTxnList([])).toEqual([]);
});

test.each([
  [undefined, 'No transactions yet!'],
  ['BILLS', 'No recharge history yet!'],
])('the card of an empty history of %p', (source, title) => {
  expect(getFailCardData(source).title.text).toBe(title);
});
