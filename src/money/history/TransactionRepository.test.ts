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

/** Each transaction is one millisecond newer than the one before. */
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

describe('reads', () => {
  beforeAll(() =>
    fillLedger({
      paid: { entryType: 'DEBIT', status: 'SUCCESS', ...meera, ...state, rewardsCashback: 0 },
      got: { entryType: 'CREDIT', status: 'SUCCESS', payerName: 'Ravi', payerVpa: 'r@kv', ...hdfc },
      bill: { entryType: 'DEBIT', status: 'PENDING', payeeName: 'Airtel', paymentSource: 'BILLS' },
      asked: { entryType: 'REQUESTED', status: 'REQUESTED', ...meera, epochTimestamp: 3 },
      self: { entryType: 'DEBIT', status: 'FAILED', payeeName: 'Self pay', rewardsCashback: 5 },
    }),
  );

  test('what there is of one other party, of open ones, and of incomplete ones', async () => {
    const read = upcalls.find('getTransactionByVpaORMobileNumber');
    expect(await read?.('r@kv')).toMatchObject([{ id: 'got' }]);
    expect(await read?.('nobody', '9876500002')).toMatchObject([{ id: 'asked' }, { id: 'paid' }]);
    const open = await TransactionRepository.getPendingOrReqTransactionsIDFromDb();
    expect(open.toSorted()).toEqual(['asked', 'bill']);
    expect(await TransactionRepository.getNullVpaTxnCounts()).toBe(2);
    expect(await TransactionRepository.getTransactionWithNullPayerPayeeBank()).toBe(3);
  });
});

describe('the accounts that the user pays from and gets money on', () => {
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
    ['none', [], []],
    ['a request comes first', [{ ...fromState, entryType: 'REQUESTED' }, fromState], [stateBank]],
    ['a transfer comes first', [{ ...fromState, entryType: 'SELF_PAY' }, fromState], [stateBank]],
    [
      'a stranger has the same bank and digits',
      [{ ...onHdfc, ...state }, fromState],
      [stateBank, hdfcBank],
    ],
    [
      'one sender pays into two accounts',
      [
        { ...onHdfc, ...state },
        { ...onHdfc, ...state, payeeBankName: 'Kotak Bank' },
      ],
      [hdfcBank, { ...hdfcBank, bankName: 'Kotak Bank' }],
    ],
    [
      'money came in on an account that also pays',
      [
        { ...onHdfc, payeeBankName: 'State Bank', payeeBankMaskedAccountNumber: 'XX1001' },
        fromState,
      ],
      [stateBank],
    ],
    [
      'two numbers end alike',
      [fromState, { ...fromState, payerBankMaskedAccountNumber: 'XX2201' }],
      [stateBank],
    ],
    ['a number is masked to its end', [{ ...fromState, payerBankMaskedAccountNumber: '10XX' }], []],
  ])('%s', async (_, items, accounts) => {
    await fillLedger(Object.fromEntries(items.map((item, index) => [`T${index}`, item])));
    expect(await TransactionRepository.getUniquePaymentMethod()).toEqual(accounts);
  });
});

describe('an answer of the server', () => {
  const amounts = async () =>
    Object.fromEntries((await readAll()).map(({ id, amount }) => [id, amount]));

  beforeEach(() => fillLedger({ old: { amount: 1, payeeName: 'Meera' }, other: { amount: 2 } }));

  test('adds what is new and replaces what is known', async () => {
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
    // What the newer item lacks is gone.
    expect(stored).toContainEqual(
      expect.objectContaining({ id: 'old', payeeName: null, metadata: {} }),
    );
  });

  test('may be longer than one statement can be', async () => {
    const answer = Array.from({ length: 2000 }, (_, id) => ({ transactionId: `${id}` }));
    await writeTransactionsToDb(answer.slice(1500));
    expect(await writeTransactionsToDb(answer)).toEqual({
      txnListCount: 2002,
      tasksTobeUpdated: 500,
      tasksToCreate: 1500,
    });
  });

  test('is written whole or not at all', async () => {
    const answer = Array.from({ length: 600 }, (_, id) => ({ transactionId: `${id}`, amount: 1 }));
    const unwritable = { transactionId: 'x', remarks: 1n as unknown as string };
    await expect(writeTransactionsToDb([...answer, unwritable])).rejects.toThrow();
    expect(await amounts()).toEqual({ old: 1, other: 2 });
  });

  test('that comes before the user leaves is not written into the next one’s ledger', async () => {
    const write = writeTransactionsToDb([{ transactionId: 'late' }]);
    store.dispatch(userSignedOut());
    expect(await write).toBeUndefined();
    expect(await amounts()).toEqual({ old: 1, other: 2 });
  });
});

test('a reset empties the ledger, or tells why it could not', async () => {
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
