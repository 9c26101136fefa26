import type { TxnDetailsItem } from '@/network/wire/dataSync';
import type { Bank } from './bank.ts';

export interface Payment extends TxnDetailsItem {
  /** UPI transaction id. This server's own id of the payment is the same. */
  upiRequestId: string;
  status: string;
  epochTimestamp: number;
}

/**
 * A payment before the ledger has given it its id, unless it is that of a transaction with an id. It
 * is one of now unless it says when.
 */
export type NewPayment = Omit<Payment, 'transactionId' | 'upiRequestId' | 'epochTimestamp'> &
  Partial<Pick<Payment, 'upiRequestId' | 'epochTimestamp'>>;

/** The payments of one user. */
export interface Ledger {
  /** All of them, newest first. */
  list: () => readonly Payment[];
  /** Those with these ids. */
  find: (ids: readonly string[]) => Payment[];
  /** It is later than all others. */
  add: (payment: NewPayment) => Payment;
  /** It is earlier than all others. */
  addBefore: (payment: NewPayment & Pick<Payment, 'epochTimestamp'>) => void;
  /** A pending payment succeeds. */
  settle: (transactionId: string) => void;
}

/** The payer and the payee know a payment by the same id, and nobody else has one with it. */
export function createLedger({ newTransactionId }: Pick<Bank, 'newTransactionId'>): Ledger {
  const payments: Payment[] = [];
  const byId = new Map<string, Payment>();

  function complete(payment: NewPayment): Payment {
    const { upiRequestId = newTransactionId() } = payment;
    const completed: Payment = {
      // A phone asks for what is later than its newest payment, so no two of now share a moment.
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
