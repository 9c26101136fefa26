import type { BackendState } from '../BackendState.ts';
import type { Payee } from '../dataSync/payees.ts';
import { doLater } from '../later.ts';
import type { PlacedOrder } from '../orders/orders.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Account } from './bank.ts';
import type { Payment } from './createLedger.ts';
import { between, SELF_PAY, type Party } from './parties.ts';

/** The way of some money from a user to its payee. */
export interface Transfer {
  payer: Party;
  from: Account;
  payee: Party & Pick<Payee, 'answer'>;
  to: Account;
  /** Paise */
  amount: number;
  note?: string;
  /** NPCI's own; none for what is paid to others from a bank. */
  purposeCode?: string;
  /** What the money pays for, where the server has set the price. */
  order?: PlacedOrder;
}

/**
 * Moves the money, and enters the payment in the ledger of its payer and, where they are a user here,
 * of its payee. Nothing happens without enough money.
 */
export function pay(
  state: BackendState,
  user: User,
  transactionId: string,
  transfer: Transfer,
): Payment | undefined {
  const { payer, from, payee, to, amount, note, purposeCode = '00', order } = transfer;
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
    paymentSource: order?.bill || order?.recharge ? 'BILLS' : undefined,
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
    endPending(state, user, entry, transfer);
  } else if (payee.answer) {
    doLater(state, LATE, () => endPending(state, user, entry, transfer));
  } else {
    order?.whenPaid?.();
  }
  return entry;
}

/** Milliseconds that a late bank takes. */
const LATE = 5000;

function endPending(
  state: BackendState,
  user: User,
  entry: Payment,
  { payee, from, to, amount, order }: Transfer,
) {
  if (entry.status !== 'PENDING') {
    return;
  }
  const { bank } = state;
  if (payee.answer !== 'LATE') {
    bank.move({ transactionId: bank.newTransactionId(), from: to.id, to: from.id, amount });
    const failureReason = order?.recharge
      ? 'The operator has refused the recharge and sent the money back'
      : 'Their bank has sent the money back';
    Object.assign(entry, { status: 'FAILED', statusCode: 'U30', failureReason });
  } else {
    settle(state, user, entry);
  }
}

/** A pending payment of the user succeeds, and what it was for is done. */
export function settle({ orders }: BackendState, { records }: User, { upiRequestId }: Payment) {
  records.ledger.settle(upiRequestId);
  orders.get(upiRequestId)?.whenPaid?.();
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
