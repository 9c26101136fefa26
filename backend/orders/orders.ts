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
  /** Rupees */
  amount: number;
  /** What the money is for, as the amount page says it below the payee's name. */
  description: string;
  /** The biller's bill that is paid, by which `paymentFor` finds its payment. */
  bill?: Bill;
  /** Where the money arrives, unless that is the payee's own account. */
  to?: Account;
  /**
   * Whether there still is something to pay; always, without it. The user may have placed two orders for
   * the same thing, and have paid the other one.
   */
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

/** The payment for this bill, unless it has failed. */
export function paymentFor({ orders }: BackendState, user: User, bill: Bill): Payment | undefined {
  const ids = [...orders.values()]
    .filter((order) => order.bill === bill)
    .map(({ upiRequestId }) => upiRequestId);
  return user.records.ledger.find(ids).find(({ status }) => status !== 'FAILED');
}

/** The order that this payment of the user is for, if it is for one. */
export function orderWithId({ orders }: BackendState, user: User, upiRequestId = '') {
  const order = orders.get(upiRequestId);
  return order?.user === user ? order : undefined;
}
