import '@/app/features';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { phone } from '@/native/simulated/phone';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { upcalls } from '@/platform/upcalls/upcalls';
import { userSignedOut } from '@/session/session';
import { TransactionRepository } from './TransactionRepository';

const { writeTransactionsToDb } = TransactionRepository;

/** Replaces the ledger. Each transaction is one millisecond newer than the previous one. */
async function fillLedger(items: Record<string, Partial<TxnDetailsItem>>) {
  await database.write(async (db) => {
    await db.delete(Transaction);
  });
  await writeTransactionsToDb(
    Object.entries(items).map(([transactionId, item], index) => ({
      transactionId,
      epochTimestamp: index + 1,
      ...item,
    })),
  );
}

const readAll = () => database.read((db) => db.select().from(Transaction));

const meera = {
  payeeName: 'Meera Iyer',
  payeeVpa: 'meera@kavora',
  payeeContactNumber: '9876500002',
};
const state = { payerBankName: 'State Bank', payerBankMaskedAccountNumber: 'XX1001' };
const hdfc = { payeeBankName: 'HDFC Bank', payeeBankMaskedAccountNumber: 'XX1002' };

describe('queries', () => {
  beforeAll(() =>
    fillLedger({
      paid: { entryType: 'DEBIT', status: 'SUCCESS', ...meera, ...state, rewardsCashback: 0 },
      got: { entryType: 'CREDIT', status: 'SUCCESS', payerName: 'Ravi', payerVpa: 'r@kv', ...hdfc },
      bill: { entryType: 'DEBIT', status: 'PENDING', payeeName: 'Airtel', paymentSource: 'BILLS' },
      asked: { entryType: 'REQUESTED', status: 'REQUESTED', ...meera, epochTimestamp: 3 },
      self: { entryType: 'DEBIT', status: 'FAILED', payeeName: 'Self pay', rewardsCashback: 5 },
    }),
  );

  test('find transactions by the other party, by an open outcome and by missing data', async () => {
    const read = upcalls.find('getTransactionByVpaORMobileNumber');
    expect(await read?.('r@kv')).toMatchObject([{ id: 'got' }]);
    expect(await read?.('nobody', '9876500002')).toMatchObject([{ id: 'asked' }, { id: 'paid' }]);
    const open = await TransactionRepository.getPendingOrReqTransactionsIDFromDb();
    expect(open.toSorted()).toEqual(['asked', 'bill']);
    expect(await TransactionRepository.getNullVpaTxnCounts()).toBe(2);
    expect(await TransactionRepository.getTransactionWithNullPayerPayeeBank()).toBe(3);
  });
});

describe("the user's accounts in the ledger", () => {
  const fromState = {
    entryType: 'DEBIT',
    paymentMethodType: 'CREDIT',
    payerBankCode: '508',
    ...state,
  };
  const stateBank = {
    maskNumber: '1001',
    method: 'CREDIT',
    bankCode: '508',
    bankName: 'State Bank',
  };
  const onHdfc = { entryType: 'CREDIT', ...hdfc };
  const hdfcBank = { maskNumber: '1002', method: 'SAVINGS', bankCode: '', bankName: 'HDFC Bank' };

  test.each<[string, Partial<TxnDetailsItem>[], unknown[]]>([
    ['an empty ledger has no accounts', [], []],
    [
      'a request before a payment changes nothing',
      [{ ...fromState, entryType: 'REQUESTED' }, fromState],
      [stateBank],
    ],
    [
      'a transfer before a payment changes nothing',
      [{ ...fromState, entryType: 'SELF_PAY' }, fromState],
      [stateBank],
    ],
    [
      "a sender's account with the same bank and digits isn't mistaken for the user's",
      [{ ...onHdfc, ...state }, fromState],
      [stateBank, hdfcBank],
    ],
    [
      'two accounts that get money from one sender are both listed',
      [
        { ...onHdfc, ...state },
        { ...onHdfc, ...state, payeeBankName: 'Kotak Bank' },
      ],
      [hdfcBank, { ...hdfcBank, bankName: 'Kotak Bank' }],
    ],
    [
      'an account that sends and receives money is listed once',
      [
        { ...onHdfc, payeeBankName: 'State Bank', payeeBankMaskedAccountNumber: 'XX1001' },
        fromState,
      ],
      [stateBank],
    ],
    [
      'two numbers of one bank with the same last two digits count as one account',
      [fromState, { ...fromState, payerBankMaskedAccountNumber: 'XX2201' }],
      [stateBank],
    ],
    [
      'an account whose last digits are masked is left out',
      [{ ...fromState, payerBankMaskedAccountNumber: '10XX' }],
      [],
    ],
  ])('%s', async (_, items, accounts) => {
    await fillLedger(Object.fromEntries(items.map((item, index) => [`T${index}`, item])));
    expect(await TransactionRepository.getUniquePaymentMethod()).toEqual(accounts);
  });
});

describe('storing an answer of the server', () => {
  const amounts = async () =>
    Object.fromEntries((await readAll()).map(({ id, amount }) => [id, amount]));

  beforeEach(() => fillLedger({ old: { amount: 1, payeeName: 'Meera' }, other: { amount: 2 } }));

  test('adds new transactions and replaces known ones', async () => {
    const answer = [
      { transactionId: 'old', amount: '1,240.50' as never, epochTimestamp: 1 },
      { transactionId: 'new', amount: 20, epochTimestamp: 'never' as never, status: {} as string },
      { transactionId: 'new', amount: 30 },
      { transactionId: '', amount: 40 },
      { amount: 50 } as TxnDetailsItem,
      { transactionId: {}, amount: 60 } as unknown as TxnDetailsItem,
    ];
    expect(await writeTransactionsToDb(answer)).toEqual({
      txnListCount: 3,
      tasksTobeUpdated: 1,
      tasksToCreate: 1,
    });
    expect(await amounts()).toEqual({ old: 1240.5, new: 20, other: 2 });
    const stored = await readAll();
    expect(stored).toContainEqual(
      expect.objectContaining({ id: 'new', epochTimestamp: null, status: null }),
    );
    // Values that the newer item lacks are deleted.
    expect(stored).toContainEqual(
      expect.objectContaining({ id: 'old', payeeName: null, metadata: {} }),
    );
  });

  test('works for more transactions than fit into one statement', async () => {
    const answer = Array.from({ length: 2000 }, (_, id) => ({ transactionId: `${id}` }));
    await writeTransactionsToDb(answer.slice(1500));
    expect(await writeTransactionsToDb(answer)).toEqual({
      txnListCount: 2002,
      tasksTobeUpdated: 500,
      tasksToCreate: 1500,
    });
  });

  test('writes all of its transactions or none', async () => {
    const answer = Array.from({ length: 600 }, (_, id) => ({ transactionId: `${id}`, amount: 1 }));
    const unwritable = { transactionId: 'x', remarks: 1n as unknown as string };
    await expect(writeTransactionsToDb([...answer, unwritable])).rejects.toThrow();
    expect(await amounts()).toEqual({ old: 1, other: 2 });
  });

  test('writes nothing once the user has left', async () => {
    const write = writeTransactionsToDb([{ transactionId: 'late' }]);
    store.dispatch(userSignedOut());
    expect(await write).toBeUndefined();
    expect(await amounts()).toEqual({ old: 1, other: 2 });
  });
});

test('a reset empties the ledger, or reports why it failed', async () => {
  await fillLedger({ old: {} });
  const write = jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('locked'));
  await TransactionRepository.resetDB();
  expect(phone.events).toContainEqual(
    expect.objectContaining({ name: 'TRANSACTION_DB_FAILURE', service: 'NewRelicAgent' }),
  );
  write.mockRestore();
  expect(await readAll()).toHaveLength(1);
  await TransactionRepository.resetDB();
  expect(await readAll()).toEqual([]);
});
