import type { Action } from '@/network/wire/action';
import type { BackendState } from '../BackendState.ts';
import type { Payee } from '../dataSync/payees.ts';
import type { Account } from '../ledger/bank.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { askAmount } from '../pages/amount.ts';
import type { Recharge } from '../recharges/recharges.ts';
import type { User } from '../session/users.ts';

/** Something that a user has chosen to pay for, at a price that only the server sets. */
export interface Order {
  payee: Payee;
  /** Rupees */
  amount: number;
  /** What the money is for, as the amount page says it below the payee's name. */
  description: string;
  /**
   * The record of what is paid, such as a bill, where that may be paid only once. Whoever wants to pay
   * for the same record again gets the same order.
   */
  subject?: object;
  /** Where the money arrives, unless that is the payee's own account. */
  to?: Account;
  /** The payment is listed among bills and recharges. */
  isBill?: boolean;
  /** Whether there still is something to pay; always, without it. The user may have two phones. */
  isDue?: () => boolean;
  recharge?: Recharge;
  /** Leads back to what is to be paid, if the payment fails. */
  tryAgain?: Action;
  /** Changes the user's records. It runs once the money has arrived, which may be later. */
  whenPaid?: () => void;
}

export interface PlacedOrder extends Order {
  /** Of its one payment, however often that is tried. */
  upiRequestId: string;
  user: User;
}

/** By the id of their payment. */
export type Orders = Map<string, PlacedOrder>;

/** Places an order, and leads to the page that pays it. */
export function payFor(state: BackendState, user: User, order: Order): Action {
  const { payee, amount, description } = order;
  const { upiRequestId } = openOrderFor(state, user, order.subject) ?? place(state, user, order);
  return askAmount('BILLS', payee.vpa, {
    payeeName: payee.name,
    description,
    amount,
    editable: false,
    upiRequestId,
    mcc: payee.mcc,
  });
}

function place(state: BackendState, user: User, order: Order): PlacedOrder {
  const upiRequestId = state.bank.newTransactionId().replace('KV', 'KVB');
  const placed = { ...order, upiRequestId, user };
  state.orders.set(upiRequestId, placed);
  return placed;
}

/** The payment for this record, unless it has failed. */
export function paymentFor(state: BackendState, user: User, subject: object): Payment | undefined {
  const order = openOrderFor(state, user, subject);
  return order && user.records.ledger.find([order.upiRequestId])[0];
}

/** The order for this record, unless its payment has failed: that one can't be paid any more. */
function openOrderFor({ orders }: BackendState, user: User, subject?: object) {
  const hasFailed = ({ upiRequestId }: PlacedOrder) =>
    user.records.ledger.find([upiRequestId])[0]?.status === 'FAILED';
  return subject && [...orders.values()].find((one) => one.subject === subject && !hasFailed(one));
}

/** The order that this payment of the user is for, if it is for one. */
export function orderWithId({ orders }: BackendState, user: User, upiRequestId = '') {
  const order = orders.get(upiRequestId);
  return order?.user === user ? order : undefined;
}
