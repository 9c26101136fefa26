import type { SendMoneyMode } from '@/network/wire/payment';
import type { BackendState } from '../BackendState.ts';
import type { Payee } from '../dataSync/payees.ts';
import { payerOf } from '../dataSync/userRecords.ts';
import { doLater } from '../later.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Account } from './bank.ts';
import type { Payment } from './createLedger.ts';
import { between, type Party } from './parties.ts';

/** What a user wants to pay. */
export interface Order {
  payer: Party;
  from: Account;
  payee: Party & Pick<Payee, 'answer'>;
  to: Account;
  /** Paise */
  amount: number;
  note?: string;
  /** NPCI's own; none for what is paid to others from a bank. */
  purposeCode?: string;
  mode?: SendMoneyMode;
}

/** How long a late bank takes. */
const LATE = 5000;

/**
 * Moves the money, and enters the payment at its payer and, where they are a user here, at its payee.
 * Nothing happens without enough money.
 */
export function pay(
  state: BackendState,
  user: User,
  transactionId: string,
  { payer, from, payee, to, amount, note, purposeCode = '00' }: Order,
): Payment | undefined {
  const { bank } = state;
  if (!bank.move({ transactionId, from: from.id, to: to.id, amount })) {
    return undefined;
  }
  const { answer } = payee;
  const payment = {
    ...between(payer, payee),
    upiRequestId: transactionId,
    amount: amount / 100,
    currency: 'INR',
    transactionType: 'PAY',
    paymentMethodType: from.limit === undefined ? 'SAVINGS' : 'CREDIT',
    purposeCode,
    rewardsCashback: 0,
    remarks: note,
    ...(answer ? { status: 'PENDING' } : succeeded),
  };
  const receiver = userAt(state, payee.vpa);
  const entered = user.records.ledger.add({
    ...payment,
    entryType: receiver === user ? 'SELF_PAY' : 'DEBIT',
  });
  const entries = [entered];
  if (receiver && receiver !== user) {
    entries.push(receiver.records.ledger.add({ ...payment, entryType: 'CREDIT' }));
  }
  if (answer) {
    doLater(state, LATE, () => {
      if (entered.status !== 'PENDING') {
        return;
      }
      const isReturned = answer === 'RETURNS';
      if (isReturned) {
        const back = { transactionId: bank.newTransactionId(), from: to.id, to: from.id, amount };
        bank.move(back);
      }
      entries.forEach((entry) => Object.assign(entry, isReturned ? returned : succeeded));
    });
  }
  return entered;
}

const succeeded = { status: 'SUCCESS', statusCode: '00' };
const returned = {
  status: 'FAILED',
  statusCode: 'U30',
  failureReason: 'Their bank has sent the money back',
};

/** Where the money of a payee arrives: at the first account of a user, or at one of their own. */
export function accountAt(state: BackendState, { name, vpa }: Party): Account {
  const [first] = userAt(state, vpa)?.records.bankAccounts ?? [];
  return first?.money ?? state.bank.open({ id: vpa, name, balance: 0 });
}

const userAt = ({ users }: BackendState, vpa: string) =>
  users.find((user) => partyOf(user).vpa === vpa);

/** A user as the payer or payee of a payment with this account of theirs. */
export const partyWith = (user: User, account: User['records']['bankAccounts'][number]): Party =>
  payerOf(partyOf(user), { ...user.records, bankAccounts: [account] });
