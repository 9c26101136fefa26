import type { TxnDetailsItem } from '@/network/wire/dataSync';
import type { Bank } from './bank.ts';

export interface Payment extends TxnDetailsItem {
  /** The UPI transaction id. This server uses it as `transactionId`, too. */
  upiRequestId: string;
  status: string;
  epochTimestamp: number;
}

/**
 * A payment that is to be added to a ledger. Without an id of its own it gets a new one, and
 * without a time it gets the present time.
 */
export type NewPayment = Omit<Payment, 'transactionId' | 'upiRequestId' | 'epochTimestamp'> &
  Partial<Pick<Payment, 'upiRequestId' | 'epochTimestamp'>>;

/** The payments of one user. */
export interface Ledger {
  /** All payments, newest first. */
  list: () => readonly Payment[];
  /** Finds payments by their ids. */
  find: (ids: readonly string[]) => Payment[];
  /** Adds a payment as the newest one. */
  add: (payment: NewPayment) => Payment;
  /** Adds a payment as the oldest one. */
  addBefore: (payment: NewPayment & Pick<Payment, 'epochTimestamp'>) => void;
  /** Marks a pending payment as successful. */
  settle: (transactionId: string) => void;
}

/**
 * Creates an empty ledger. A payment has the same id in the ledgers of its payer and its payee, and
 * no other payment has that id.
 */
export function createLedger({ newTransactionId }: Pick<Bank, 'newTransactionId'>): Ledger {
  const payments: Payment[] = [];
  const byId = new Map<string, Payment>();

  function complete(payment: NewPayment): Payment {
    const { upiRequestId = newTransactionId() } = payment;
    const completed: Payment = {
      // Phones ask for payments that are later than their newest one, so no two new payments may
      // have the same time.
      epochTimestamp: Math.max(Date.now(), (payments[0]?.epochTimestamp ?? 0) + 1),
      transactionId: upiRequestId,
      upiReferenceId: `6355${upiRequestId.replace(/\D/g, '').padStart(8, '0')}`,
      ...payment,
      upiRequestId,
    };
    byId.set(upiRequestId, completed);
    return completed;
  }

  function find(ids: readonly string[]): Payment[] {
    const found = new Set(ids.flatMap((id) => byId.get(id) ?? []));
    return [...found].sort((one, other) => other.epochTimestamp - one.epochTimestamp);
  }

  return {
    list: () => payments,
    find,
    add: (payment) => {
      const added = complete(payment);
      payments.unshift(added);
      return added;
    },
    addBefore: (payment) => {
      payments.push(complete(payment));
    },
    settle: (transactionId) => {
      for (const payment of find([transactionId])) {
        if (payment.status === 'PENDING') {
          Object.assign(payment, { status: 'SUCCESS', statusCode: '00' });
        }
      }
    },
  };
}
