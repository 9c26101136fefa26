import type { Action } from '@/network/wire/action';
import type { BackendState } from '../BackendState.ts';
import type { Bill } from '../bills/bills.ts';
import type { Payee } from '../dataSync/payees.ts';
import type { Account } from '../ledger/bank.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { askAmount } from '../pages/amount.ts';
import type { Recharge } from '../recharges/recharges.ts';
import type { User } from '../session/users.ts';

/** Something that a user has chosen to pay for, at a price that only the server sets. */
export interface Order {
  payee: Payee;
  /** The price in rupees. */
  amount: number;
  /** The purpose of the payment, which the amount page shows below the payee's name. */
  description: string;
  /** The bill that this order pays. `paymentFor` finds the payment of a bill by it. */
  bill?: Bill;
  /** The account that gets the money, unless it is the payee's own. */
  to?: Account;
  /**
   * Whether there is still something to pay, which is always so without this function. The user may
   * have placed two orders for the same thing and paid the other one.
   */
  isDue?: () => boolean;
  recharge?: Recharge;
  /** Opens the page from which the user can try again after the payment has failed. */
  tryAgain?: Action;
  /**
   * Changes the user's records. It runs once the money has arrived, which may be later than the
   * payment.
   */
  whenPaid?: () => void;
}

export interface PlacedOrder extends Order {
  /** The id of the order's only payment, however often the user tries to pay. */
  upiRequestId: string;
  user: User;
}

/** All placed orders, by the id of their payment. */
export type Orders = Map<string, PlacedOrder>;

/** Places an order, and returns the action that opens the page on which it is paid. */
export function placeOrder(state: BackendState, user: User, order: Order): Action {
  const { payee, amount, description } = order;
  const upiRequestId = state.bank.newTransactionId().replace('KV', 'KVB');
  state.orders.set(upiRequestId, { ...order, upiRequestId, user });
  return askAmount('BILLS', payee.vpa, {
    payeeName: payee.name,
    description,
    amount,
    editable: false,
    upiRequestId,
    mcc: payee.mcc,
  });
}

/** The payment of this bill. A failed payment doesn't count. */
export function paymentFor({ orders }: BackendState, user: User, bill: Bill): Payment | undefined {
  const ids = [...orders.values()]
    .filter((order) => order.bill === bill)
    .map(({ upiRequestId }) => upiRequestId);
  return user.records.ledger.find(ids).find(({ status }) => status !== 'FAILED');
}

/** The order that this payment of the user belongs to, if there is one. */
export function orderWithId({ orders }: BackendState, user: User, upiRequestId = '') {
  const order = orders.get(upiRequestId);
  return order?.user === user ? order : undefined;
}
