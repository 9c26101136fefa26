import type { BackendState } from '../BackendState.ts';
import { payerOf } from '../dataSync/userRecords.ts';
import { createUsers, partyOf, type User } from '../session/users.ts';
import { addOldPayments } from './addSamplePayments.ts';
import { createLedger, type NewPayment } from './createLedger.ts';
import { between, meera, ravi, type Party } from './parties.ts';
import { accountAt, settle } from './pay.ts';

/**
 * Changes of a user's payments that no phone has asked for. Each returns a message with its result.
 */
export const ledgerChanges = {
  'Meera pays ₹250': (user, state) => {
    const { ledger } = user.records;
    const transactionId = state.bank.newTransactionId();
    const to = accountAt(state, partyOf(user)).id;
    if (!state.bank.move({ transactionId, from: meera.vpa, to, amount: 250_00 })) {
      return 'Meera has no money left';
    }
    ledger.add({
      ...common,
      ...between(meera, accountOf(user)),
      upiRequestId: transactionId,
      amount: 250,
      entryType: 'CREDIT',
    });
    return `Paid. There are ${ledger.list().length} payments now`;
  },
  'Settle what is pending': (user, state) => {
    const { ledger } = user.records;
    const pending = ledger.list().filter(({ status }) => status === 'PENDING');
    for (const payment of pending) {
      if (!payment.payerBankName) {
        Object.assign(payment, between(accountOf(user), ravi));
      }
      settle(state, user, payment);
    }
    return `Settled: ${pending.length}`;
  },
  '40 payments': (user) => {
    for (let number = 1; number <= 40; number += 1) {
      const shop = { name: `Shop ${number}`, vpa: `shop${number}@kavora` };
      const payment = { ...between(accountOf(user), shop), amount: number };
      user.records.ledger.add({ ...common, ...payment, entryType: 'DEBIT' });
    }
    return 'Made, the last one to Shop 40';
  },
  '20,000 payments': (user) => {
    addOldPayments(user.records.ledger, accountOf(user), 20_000);
    return 'They lie before all others';
  },
  'One without banks': (user) => {
    user.records.ledger.add({
      ...common,
      ...between(withoutBank(accountOf(user)), withoutBank(ravi)),
      amount: 75,
      entryType: 'DEBIT',
      status: 'PENDING',
      statusCode: undefined,
    });
    return 'It is pending';
  },
  'As at the start': (user, state) => {
    const first = createUsers().find(({ mobileNumber }) => mobileNumber === user.mobileNumber);
    const ledger = createLedger(state.bank);
    first?.records.ledger.list().forEach(ledger.addBefore);
    user.records.ledger = ledger;
    return 'A phone still holds what has gone';
  },
} satisfies Record<string, (user: User, state: BackendState) => string>;

export type LedgerChange = keyof typeof ledgerChanges;

const common = {
  currency: 'INR',
  status: 'SUCCESS',
  statusCode: '00',
  transactionType: 'PAY',
  purposeCode: '00',
  rewardsCashback: 0,
} satisfies NewPayment;

const accountOf = (user: User) => payerOf(partyOf(user), user.records);

const withoutBank = ({ name, vpa, mobileNumber }: Party): Party => ({ name, vpa, mobileNumber });
