/*
 * Checks that a statement includes both of its end days, newest payment first.
 */
import { createBank } from '../ledger/bank';
import { createLedger } from '../ledger/createLedger';
import { rowsBetween } from './statementPdf';

test('a statement lists the payments of its days', () => {
  const ledger = createLedger(createBank());
  // India is 5:30 ahead of UTC, so 18:29Z is 23:59 there and 18:31Z is 00:01 on the next day. The
  // four payments thus fall on 1, 2, 3 and 4 December.
  const times = [
    '2026-12-01T18:29Z',
    '2026-12-01T18:31Z',
    '2026-12-03T18:29Z',
    '2026-12-03T18:31Z',
  ];
  times.forEach((time) =>
    ledger.add({ status: 'SUCCESS', payeeName: 'Café', epochTimestamp: Date.parse(time) }),
  );
  expect(rowsBetween(ledger.list(), '2026-12-02', '2026-12-03')).toEqual([
    ['3 Dec 2026', 'Paid to Café', '₹0', 'KV3'],
    ['2 Dec 2026', 'Paid to Café', '₹0', 'KV2'],
  ]);
});
