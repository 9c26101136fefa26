/*
 * Finds a customer's bill at a biller and places the order that pays it. The first action turns
 * the form's customer number into a bill and opens its page. The second takes the id of a bill
 * from the user's own records, so the bill must already be stored there.
 */
import type { ActionSource } from '../answers/sources.ts';
import { billerWithId } from '../bills/billers.ts';
import { findBill, readCustomerNumber } from '../bills/bills.ts';
import { navigate } from '../builders/action.ts';
import { openPage, refuseFields, runAction, showMessage } from '../builders/answer.ts';
import { payeeAt } from '../dataSync/payees.ts';
import { placeOrder, paymentFor } from '../orders/orders.ts';
import { billPage, nameOf } from '../pages/bills.ts';
import { openReceipt } from '../pages/receipt.ts';

const findCustomersBill: ActionSource = {
  answer: ({ user, params }) => {
    const biller = billerWithId(params.biller);
    if (!biller) {
      return showMessage('Bills of this kind can’t be paid here', false);
    }
    const { customerNumber } = (params.formData ?? {}) as Record<string, unknown>;
    // A falsy result means that the number is refused: the biller's own text then appears at the
    // field.
    const number = readCustomerNumber(biller, customerNumber);
    return number
      ? openPage(billPage(findBill(user.records.bills, biller, number)))
      : refuseFields({ customerNumber: biller.customerNumber.refusal });
  },
};

const payBill: ActionSource = {
  answer: ({ state, user, params }) => {
    const bill = user.records.bills.find(({ id }) => id === params.bill);
    if (!bill) {
      return showMessage('There is no such bill', false);
    }
    // A bill that already has a payment opens that receipt, so repeating the action places no
    // second order.
    const payment = paymentFor(state, user, bill);
    if (payment) {
      return runAction(openReceipt(payment.upiRequestId, 'HISTORY'));
    }
    const { biller, customerNumber, amount } = bill;
    return runAction(
      placeOrder(state, user, {
        payee: {
          ...payeeAt(state, user.records, biller.vpa),
          answer: answersByEnding[customerNumber.slice(-2)],
        },
        amount,
        description: nameOf(bill),
        bill,
        // Looks for a payment whenever it is called, so a bill paid after the order was placed no
        // longer counts as due.
        isDue: () => !paymentFor(state, user, bill),
        tryAgain: navigate(billPage(bill)),
      }),
    );
  },
};

/** How the biller's bank handles a payment, by the last two digits of the customer number. */
const answersByEnding: Readonly<Record<string, 'RETURNS_AT_ONCE' | 'LATE'>> = {
  77: 'RETURNS_AT_ONCE',
  88: 'LATE',
};

export const billActions: readonly [string, ActionSource][] = [
  ['DEV__FIND_BILL', findCustomersBill],
  ['DEV__PAY_BILL', payBill],
];
