import { broadband, electricity, type Biller } from './billers.ts';

/** What a biller asks of one of its customers. Its payment tells whether it is paid. */
export interface Bill {
  id: string;
  biller: Biller;
  customerNumber: string;
  /** Rupees */
  amount: number;
  /** Epoch milliseconds */
  dueAt: number;
  /** It is the user's own, so home reminds them of it. */
  isOwn?: boolean;
}

const DAY = 24 * 60 * 60_000;

/** Of somebody whose billers know where they live. */
export const createSampleBills = (): Bill[] =>
  [electricity, broadband].map((biller, index) => ({
    ...createBill(biller, biller.customerNumber.example, index),
    isOwn: true,
  }));

/** The bill for this number. A number that nobody has asked for yet gets one. */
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

/** A number always gets the same amount. */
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

/** A customer number as billers write it; nothing if it can't be one of this biller's. */
export function readCustomerNumber({ customerNumber }: Biller, text: unknown): string | undefined {
  const typed = typeof text === 'string' ? text.replace(/[\s-]/g, '').toUpperCase() : '';
  return customerNumber.pattern.test(typed) ? typed : undefined;
}
