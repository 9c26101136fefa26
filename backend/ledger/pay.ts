import type { BackendState } from '../BackendState.ts';
import type { Payee } from '../dataSync/payees.ts';
import { doLater } from '../later.ts';
import type { Recharge } from '../recharges/recharges.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Account } from './bank.ts';
import type { Payment } from './createLedger.ts';
import { between, SELF_PAY, type Party } from './parties.ts';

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
  /** What the money is for, unless it is for its payee. */
  recharge?: Recharge;
}

/**
 * Moves the money, and enters the payment in the ledger of its payer and, where they are a user here,
 * of its payee. Nothing happens without enough money.
 */
export function pay(
  state: BackendState,
  user: User,
  transactionId: string,
  order: Order,
): Payment | undefined {
  const { payer, from, payee, to, amount, note, purposeCode = '00', recharge } = order;
  if (!state.bank.move({ transactionId, from: from.id, to: to.id, amount })) {
    return undefined;
  }
  const payment = {
    ...between(payer, payee),
    upiRequestId: transactionId,
    amount: amount / 100,
    currency: 'INR',
    ...(payee.answer ? { status: 'PENDING' } : { status: 'SUCCESS', statusCode: '00' }),
    transactionType: 'PAY',
    paymentMethodType: from.limit === undefined ? 'SAVINGS' : 'CREDIT',
    purposeCode,
    rewardsCashback: 0,
    remarks: note,
    paymentSource: recharge && 'BILLS',
  };
  const receiver = userAt(state, payee.vpa);
  if (receiver === user) {
    // The app tells a transfer between bank accounts by the payee's name, and only among debits.
    const entryType = payee.name === SELF_PAY ? 'DEBIT' : 'SELF_PAY';
    return user.records.ledger.add({ ...payment, entryType });
  }
  receiver?.records.ledger.add({ ...payment, entryType: 'CREDIT' });
  const entry = user.records.ledger.add({ ...payment, entryType: 'DEBIT' });
  if (payee.answer === 'RETURNS_AT_ONCE') {
    endPending(state, entry, order);
  } else if (payee.answer) {
    doLater(state, LATE, () => endPending(state, entry, order));
  }
  return entry;
}

/** Milliseconds that a late bank takes. */
const LATE = 5000;

function endPending(
  { bank }: BackendState,
  entry: Payment,
  { payee, from, to, amount, recharge }: Order,
) {
  if (entry.status !== 'PENDING') {
    return;
  }
  if (payee.answer !== 'LATE') {
    bank.move({ transactionId: bank.newTransactionId(), from: to.id, to: from.id, amount });
    const failureReason = recharge
      ? 'The operator has refused the recharge and sent the money back'
      : 'Their bank has sent the money back';
    Object.assign(entry, { status: 'FAILED', statusCode: 'U30', failureReason });
  } else {
    Object.assign(entry, { status: 'SUCCESS', statusCode: '00' });
  }
}

/** Where money for somebody arrives: at the first account of a user, else at one of their address. */
export function accountAt(
  state: Pick<BackendState, 'users' | 'bank'>,
  { name, vpa }: Party,
): Account {
  const [first] = userAt(state, vpa)?.records.bankAccounts ?? [];
  return first?.money ?? state.bank.open({ id: vpa, name, balance: 10_000_00 });
}

const userAt = ({ users }: Pick<BackendState, 'users'>, vpa: string) =>
  users.find((user) => partyOf(user).vpa === vpa);
