import { createState } from '../BackendState';
import { ledgerChanges, type LedgerChange } from './ledgerChanges';

const state = createState();
const asha = state.users[0]!;
const make = (change: LedgerChange) => ledgerChanges[change](asha, state);
const payments = () => asha.records.ledger.list();
const facts = () => payments().map(({ epochTimestamp: _, ...payment }) => ({ ...payment }));

test('payments can be added at both ends of a ledger, and all removed again', () => {
  const atStart = facts();
  make('40 payments');
  make('20,000 payments');
  make('One without banks');

  const times = payments().map(({ epochTimestamp }) => epochTimestamp);
  const names = payments().map(({ payeeName }) => payeeName);
  const ids = new Set(payments().map(({ transactionId }) => transactionId));
  expect([times.length, ids.size]).toEqual([20_241, 20_241]);
  expect(times).toEqual(times.toSorted((one, other) => other - one));
  expect(names.slice(1, 41)).toEqual(
    Array.from({ length: 40 }, (_, index) => `Shop ${40 - index}`),
  );
  expect(names.filter((name) => name === 'Zubin Xerxes')).toHaveLength(1);

  make('As at the start');
  expect(facts()).toEqual(atStart);
});

test('a payment without bank names gets them when it is settled', () => {
  make('One without banks');
  const { transactionId } = payments()[0]!;
  const banks = () => {
    const [payment] = asha.records.ledger.find([transactionId]);
    return [payment?.status, payment?.payerBankName, payment?.payeeBankName];
  };
  expect(banks()).toEqual(['PENDING', undefined, undefined]);
  make('Settle what is pending');
  expect(banks()).toEqual(['SUCCESS', 'State Bank of India', 'State Bank of India']);
});
