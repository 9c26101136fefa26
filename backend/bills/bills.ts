import { broadband, electricity, type Biller } from './billers.ts';

/**
 * A bill for one customer of a biller. It doesn't store whether it is paid: `paymentFor` finds its
 * payment.
 */
export interface Bill {
  id: string;
  biller: Biller;
  customerNumber: string;
  /** Rupees */
  amount: number;
  /** The day on which the bill is due, in epoch milliseconds. */
  dueAt: number;
  /** The user is the biller's customer, so the home page reminds them of the bill. */
  isOwn?: boolean;
}

const DAY = 24 * 60 * 60_000;

/** The bills that a sample user has from the start. */
export const createSampleBills = (): Bill[] =>
  [electricity, broadband].map((biller, index) => ({
    ...createBill(biller, biller.customerNumber.example, index),
    isOwn: true,
  }));

/** Finds the user's bill for a customer number. If there is none yet, it is created. */
export function findBill(bills: Bill[], biller: Biller, customerNumber: string): Bill {
  const known = bills.find(
    (bill) => bill.biller === biller && bill.customerNumber === customerNumber,
  );
  const bill = known ?? createBill(biller, customerNumber, bills.length);
  if (!known) {
    bills.push(bill);
  }
  return bill;
}

/** The amount is computed from the customer number, so it is always the same for a number. */
function createBill(biller: Biller, customerNumber: string, index: number): Bill {
  const [least, most] = biller.amounts;
  const sum = Array.from(customerNumber).reduce(
    (total, character) => (total * 31 + character.charCodeAt(0)) % 100_003,
    0,
  );
  return {
    id: `B${index + 1}`,
    biller,
    customerNumber,
    amount: least + (sum % (most - least + 1)),
    dueAt: Date.now() + (4 + (sum % 14)) * DAY,
  };
}

/**
 * Turns a typed customer number into the form that billers use. Returns `undefined` if this biller
 * can't have such a number.
 */
export function readCustomerNumber({ customerNumber }: Biller, text: unknown): string | undefined {
  const typed = typeof text === 'string' ? text.replace(/[\s-]/g, '').toUpperCase() : '';
  return customerNumber.pattern.test(typed) ? typed : undefined;
}
