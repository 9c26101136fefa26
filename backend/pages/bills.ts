import type { PageSource } from '../answers/sources.ts';
import { billerWithId, type Biller } from '../bills/billers.ts';
import type { Bill } from '../bills/bills.ts';
import { action, navigate } from '../builders/action.ts';
import { dayOf } from '../builders/day.ts';
import { formSlot, submitButton, textBox } from '../builders/form.ts';
import { neverCached, page } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { button, buttonSlot, card, cardSlot, picture, titleSlot } from '../builders/widgets.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { paymentFor } from '../orders/orders.ts';
import { openReceipt } from './receipt.ts';

const BILLER_PAGE = '/bills/biller';
const BILL_PAGE = '/bills/bill';

export const billerPage = ({ id }: Biller) => `${BILLER_PAGE}?id=${id}`;
export const billPage = ({ id }: Pick<Bill, 'id'>) => `${BILL_PAGE}?id=${id}`;

export const billerIcon = (
  origin: string,
  { icon, iconBackground }: Pick<Biller, 'icon' | 'iconBackground'>,
) =>
  ({
    icon: picture(origin, icon, { width: 28, height: 28 }),
    iconSize: 'LARGE',
    iconBackgroundColor: iconBackground,
  }) as const;

/** Asks for the customer number whose bill the user wants to pay. */
const biller: PageSource = {
  answer: ({ query }) => {
    const found = billerWithId(query.get('id'));
    const name = { pn: 'Biller', pgid: 'biller' };
    if (!found) {
      return page(name, [titleSlot('Bills of this kind can’t be paid here')], neverCached);
    }
    const { label, hint, example, hasLetters } = found.customerNumber;
    const field = textBox('customerNumber', label, {
      inputType: hasLetters ? 'DEFAULT' : 'NUMBER_PAD',
      autoCapitalize: 'characters',
      subText: `For example, ${example}`,
      mandatory: true,
      autoFocus: true,
    });
    const find = action('DEV__FIND_BILL', { params: { biller: found.id } });
    return page(
      name,
      [
        titleSlot(found.name, hint),
        formSlot('customer', [field], {
          submitButton: submitButton({ button: button('Find my bill', find) }),
        }),
      ],
      { pageTitle: found.service },
    );
  },
};

const bill: PageSource = {
  answer: ({ state, user, origin, query }) => {
    const name = { pn: 'Bill', pgid: 'bill' };
    const found = user.records.bills.find(({ id }) => id === query.get('id'));
    if (!found) {
      return page(name, [titleSlot('We can’t find this bill')], neverCached);
    }
    const { biller } = found;
    const another = button('Use another number', navigate(billerPage(biller)), {
      buttonViewType: 'OUTLINE',
    });
    return page(
      name,
      [
        cardSlot('customer', [
          card(biller.name, nameOf(found), undefined, billerIcon(origin, biller)),
        ]),
        ...paymentSlots(found, paymentFor(state, user, found)),
        buttonSlot('another', [another]),
      ],
      { pageTitle: `${biller.service} bill`, ...neverCached },
    );
  },
};

/** Shows what is still to be paid, or how the payment of the bill went. */
function paymentSlots(bill: Bill, payment: Payment | undefined) {
  const amount = rupees.format(bill.amount);
  if (!payment) {
    const pay = action('DEV__PAY_BILL', { params: { bill: bill.id } });
    return [
      titleSlot(amount, `Due on ${dayOf(bill.dueAt)}`),
      buttonSlot('pay', [button(`Pay ${amount}`, pay)]),
    ];
  }
  const receipt = openReceipt(payment.upiRequestId, 'HISTORY');
  return [
    payment.status === 'PENDING'
      ? titleSlot('Being paid', `${bill.biller.name} has not confirmed your ${amount} yet`)
      : titleSlot('Nothing is due', `You paid ${amount} on ${dayOf(payment.epochTimestamp)}`),
    buttonSlot('receipt', [button('See the receipt', receipt)]),
  ];
}

/** Names the customer of a bill, such as "Consumer number 1042778190". */
export const nameOf = ({ biller, customerNumber }: Bill) =>
  `${biller.customerNumber.label} ${customerNumber}`;

export const billPages: readonly [string, PageSource][] = [
  [BILLER_PAGE, biller],
  [BILL_PAGE, bill],
];
