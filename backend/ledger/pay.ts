import type { BackendState } from '../BackendState.ts';
import type { Payee } from '../dataSync/payees.ts';
import type { PlacedOrder } from '../orders/orders.ts';
import { runLater } from '../scheduledTasks.ts';
import { partyOf, type User } from '../session/users.ts';
import type { Account } from './bank.ts';
import type { Payment } from './createLedger.ts';
import { between, type Party } from './parties.ts';

/** A transfer of money from a user to a payee. */
export interface Transfer {
  payer: Party;
  from: Account;
  payee: Party & Pick<Payee, 'answer'>;
  to: Account;
  /** The amount in paise. */
  amount: number;
  note?: string;
  /** NPCI's code for the purpose. Payments from a bank account to others have none. */
  purposeCode?: string;
  /** The order that the transfer pays, if the server has set the price. */
  order?: PlacedOrder;
}

/**
 * Moves the money, and adds the payment to the payer's ledger. If the payee is also a user of this
 * server, the payment is added to their ledger, too. Returns `undefined`, and does nothing, if
 * there isn't enough money.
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
  if (receiver !== user) {
    receiver?.records.ledger.add({ ...payment, entryType: 'CREDIT' });
  }
  // The app finds transfers between the user's own accounts only among debits.
  const entry = user.records.ledger.add({ ...payment, entryType: 'DEBIT' });
  if (payee.answer === 'RETURNS_AT_ONCE') {
    endPending(state, user, entry, transfer);
  } else if (payee.answer) {
    runLater(state, LATE_DELAY, () => endPending(state, user, entry, transfer));
  } else {
    order?.whenPaid?.();
  }
  return entry;
}

/** How long a bank takes that answers late, in milliseconds. */
const LATE_DELAY = 5000;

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

/** Marks a pending payment of the user as successful, and completes the order that it pays. */
export function settle({ orders }: BackendState, { records }: User, { upiRequestId }: Payment) {
  records.ledger.settle(upiRequestId);
  orders.get(upiRequestId)?.whenPaid?.();
}

/**
 * Returns the account that gets the money for somebody. Users get it on their first bank account,
 * and everybody else on an account that is named after their UPI address.
 */
export function accountAt(
  state: Pick<BackendState, 'users' | 'bank'>,
  { name, vpa }: Party,
): Account {
  const [first] = userAt(state, vpa)?.records.bankAccounts ?? [];
  return first?.money ?? state.bank.open({ id: vpa, name, balance: 10_000_00 });
}

/** Users get money on a bank account. Without one, nobody can pay them. */
export const canReceive = (state: Pick<BackendState, 'users'>, { vpa }: Party): boolean =>
  userAt(state, vpa)?.records.bankAccounts.length !== 0;

const userAt = ({ users }: Pick<BackendState, 'users'>, vpa: string) =>
  users.find((user) => partyOf(user).vpa === vpa);
