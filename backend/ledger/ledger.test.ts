import type { DataSyncRequest } from '@/network/wire/dataSync';
import { accountOf } from '../pages/paymentWords';
import { createUsers } from '../session/users';
import { answerLedgerRequest } from './answerLedgerRequest';
import { createBank } from './bank';
import { createLedger, type Payment } from './createLedger';
import { accountName, WALLET_NAME } from './parties';

const YEAR = 365 * 24 * 60 * 60_000;

test('the first sample user has two years of payments of every kind', () => {
  const now = Date.now();
  const { records, mobileNumber } = createUsers()[0]!;
  const ledger = records.ledger.list();
  const accounts = [
    WALLET_NAME,
    ...records.bankAccounts.map(({ lasting }) => accountName(lasting)),
  ];
  const values = (field: 'status' | 'entryType' | 'purposeCode') =>
    new Set(ledger.map((payment) => payment[field]));
  /** The positions of the matching payments. The newest payment is at position 1. */
  const placesOf = (fields: Partial<Payment>) =>
    ledger.flatMap((payment, index) =>
      Object.entries(fields).every(([name, value]) => payment[name as keyof Payment] === value)
        ? [index + 1]
        : [],
    );
  const times = ledger.map(({ epochTimestamp }) => epochTimestamp);

  expect({
    count: ledger.length,
    ids: new Set(ledger.map(({ transactionId }) => transactionId)).size,
    newestFirst: times.toSorted((one, other) => other - one),
    moments: new Set(times).size,
    statuses: values('status'),
    entryTypes: values('entryType'),
    pending: placesOf({ status: 'PENDING' }),
    recharges: placesOf({ paymentSource: 'BILLS' }),
    autopay: placesOf({ transactionType: 'MANDATE' }).length,
    purposeCodes: values('purposeCode'),
    betweenOwnAccounts: placesOf({ payeeName: 'Self pay', entryType: 'DEBIT' }).length,
    fromUnknownAccounts: ledger.filter(
      (payment) =>
        payment.payerVpa === `${mobileNumber}@kavora` &&
        !accounts.includes(accountOf(payment, 'payer')),
    ),
    withMeera:
      placesOf({ payeeVpa: 'meera@kavora' }).length + placesOf({ payerVpa: 'meera@kavora' }).length,
    oldest: ledger.at(-1)?.payeeName,
    withoutAddress: ledger.filter(({ payeeVpa, payerVpa }) => !payeeVpa || !payerVpa),
  }).toEqual({
    count: 200,
    ids: 200,
    newestFirst: times,
    moments: 199,
    statuses: new Set(['DECLINED', 'EXPIRED', 'FAILED', 'PENDING', 'REQUESTED', 'SUCCESS']),
    entryTypes: new Set(['CREDIT', 'DEBIT', 'REQUESTED']),
    pending: [2, 5],
    recharges: [40, 110],
    autopay: 1,
    purposeCodes: new Set(['00', '41', '44']),
    betweenOwnAccounts: 1,
    fromUnknownAccounts: [],
    withMeera: 45,
    oldest: 'Landlord',
    withoutAddress: [],
  });
  expect(times[0]).toBeLessThan(now);
  expect(times.at(-1)).toBeGreaterThan(now - 2 * YEAR);
});

describe('a ledger request', () => {
  const ledger = createLedger(createBank());
  for (const epochTimestamp of [10, 20, 30, 30, 40, 50]) {
    ledger.add({ status: 'SUCCESS', epochTimestamp });
  }
  const newer = { policy: 'FRESH', orderBy: 'ASC' } as const;
  const older = { policy: 'FRESH', orderBy: 'DESC' } as const;
  const again = { policy: 'RECONCILIATION' } as const;

  test.each<[string, Partial<DataSyncRequest<'KVUPI__TRANSACTION'>>, string, boolean]>([
    [
      'for newer payments starts after the given time',
      { ...newer, fromTimestampMilli: 10, limit: 1 },
      'KV2',
      true,
    ],
    [
      'for newer payments says when there are no more',
      { ...newer, fromTimestampMilli: 30, limit: 2 },
      'KV5 KV6',
      false,
    ],
    [
      'for payments after the newest one finds nothing',
      { ...newer, fromTimestampMilli: 50, limit: 2 },
      '',
      false,
    ],
    [
      'for newer payments exceeds the limit to include all of the same time',
      { ...newer, fromTimestampMilli: 10, limit: 2 },
      'KV2 KV3 KV4',
      true,
    ],
    ['of a new phone gets the newest payments', { ...newer, limit: 2 }, 'KV5 KV6', false],
    [
      'of a new phone exceeds the limit to include all of the same time',
      { ...newer, limit: 3 },
      'KV3 KV4 KV5 KV6',
      false,
    ],
    [
      'for older payments starts before the given time',
      { ...older, toTimestampMilli: 40, limit: 2 },
      'KV4 KV3',
      true,
    ],
    [
      'for older payments exceeds the limit to include all of the same time',
      { ...older, toTimestampMilli: 50, limit: 2 },
      'KV5 KV4 KV3',
      true,
    ],
    [
      'for older payments says when there are no more',
      { ...older, toTimestampMilli: 30, limit: 9 },
      'KV2 KV1',
      false,
    ],
    [
      'for older payments without a time starts with the newest',
      { ...older, limit: 1 },
      'KV6',
      true,
    ],
    [
      'for certain ids gets all that exist, whatever the limit',
      { ...again, transactionIds: ['KV1', 'KV5', 'KV99'], limit: 1 },
      'KV5 KV1',
      false,
    ],
    ['for no ids gets nothing', { ...again, limit: 1 }, '', false],
  ])('%s', (_, request, ids, hasMoreData) => {
    const type = 'KVUPI__TRANSACTION';
    const page = answerLedgerRequest(ledger, { type, from: 'APP', limit: 0, ...older, ...request });
    expect(page.txnDetailsData.map(({ transactionId }) => transactionId).join(' ')).toBe(ids);
    expect(page.hasMoreData).toBe(hasMoreData);
  });
});

test('a new payment is later than all others, and keeps its position when it is settled', () => {
  const ledger = createLedger(createBank());
  const added = [1, 2, 3].map(() => ledger.add({ status: 'PENDING' }));
  expect(new Set(added.map(({ epochTimestamp }) => epochTimestamp)).size).toBe(3);

  ledger.settle('KV2');
  expect(ledger.list().map(({ status }) => status)).toEqual(['PENDING', 'SUCCESS', 'PENDING']);
});
