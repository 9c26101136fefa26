import type { TxnDetailsItem } from '@/network/wire/dataSync';

export interface Payment extends TxnDetailsItem {
  status: string;
  epochTimestamp: number;
}

/** A payment before the ledger has given it its ids. It is one of now unless it says when. */
export type NewPayment = Omit<Payment, 'transactionId' | 'upiRequestId' | 'epochTimestamp'> &
  Partial<Pick<Payment, 'epochTimestamp'>>;

/** The payments of one user. */
export interface Ledger {
  /** All of them, newest first. */
  list: () => readonly Payment[];
  /** Those with these ids, each a transaction's own or that of its UPI request. */
  find: (ids: readonly string[]) => Payment[];
  /** Payments are added in the order of their times. */
  add: (payment: NewPayment) => Payment;
  /** A pending payment succeeds. */
  settle: (transactionId: string) => void;
}

export function createLedger(): Ledger {
  const payments: Payment[] = [];

  function find(ids: readonly string[]): Payment[] {
    return payments.filter(
      ({ transactionId, upiRequestId = '' }) =>
        ids.includes(transactionId) || ids.includes(upiRequestId),
    );
  }

  return {
    list: () => payments,
    find,
    add: (payment) => {
      const number = payments.length + 1;
      const added: Payment = {
        // A phone asks for what is later than its newest payment, so no two of now share a moment.
        epochTimestamp: Math.max(Date.now(), (payments[0]?.epochTimestamp ?? 0) + 1),
        transactionId: `T${number}`,
        upiRequestId: `KV${number}`,
        upiReferenceId: `6355${String(number).padStart(8, '0')}`,
        ...payment,
      };
      payments.unshift(added);
      return added;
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
