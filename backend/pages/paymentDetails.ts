/*
 * Builds the page of one payment from the user's ledger and, where there is one, the order placed
 * with it. The answer looks the payment up by an id in the query, takes its words from
 * paymentWords.ts, and stacks a summary, an optional reassurance, the facts, the plan that was
 * bought and a row of buttons. Without a payment it returns early with a page that holds only a
 * title. The status decides whether the finished page may be cached.
 */
import type { ButtonListData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { neverCached, page, slot, widget } from '../builders/page.ts';
import { button, card, cardSlot, richText, titleSlot, type Card } from '../builders/widgets.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { orderWithId } from '../orders/orders.ts';
import { boughtPlan } from '../recharges/recharges.ts';
import { payAgain } from './payAgain.ts';
import { factsOf, reassurance, statusOf, timeOf, wordsFor } from './paymentWords.ts';
import { factsCard, summaryOf } from './receiptBar.ts';

export const PAYMENT_PAGE = '/txn/details_v2';
export const BILL_PAGE = '/bills/transaction/version2/detail/v1';

/** Shows all that is known about one payment. The history opens this page. */
export const paymentDetails: PageSource = {
  answer: ({ state, user, query }) => {
    const name = { pn: 'PaymentDetails', pgid: 'payment_details' };
    // Either parameter may name the payment, and transactionId wins if both are there. As ??
    // passes over only null and undefined, a transactionId that is present but empty still hides
    // upiRequestId.
    const id = query.get('transactionId') ?? query.get('upiRequestId') ?? '';
    const [payment] = user.records.ledger.find([id]);
    if (!payment) {
      return page(name, [titleSlot('We can’t find this payment')], neverCached);
    }
    // Uses the payment's own id, not the one from the query. The result may be undefined, which
    // the code below allows for.
    const order = orderWithId(state, user, payment.upiRequestId);
    const news = reassurance(payment);
    // Either part may be empty: sharing gives nothing for a request for money. So the buttons are
    // counted only after both are joined.
    const buttons = [...sharing(payment), ...payAgain(payment, order)];
    // A single button fills the row without a width.
    const style = buttons.length > 1 ? { width: 152 } : undefined;
    // This replaces any style the button already had, even for a single button, where the new
    // style is undefined. Two buttons take 152 + 16 + 152 = 320 in the row.
    const row = buttons.map(({ value, action: run }) => ({
      value: { ...value, style },
      action: run,
    }));
    const data: ButtonListData = { buttonList: row, style: { gap: 16, flexWrap: 'nowrap' } };
    return page(
      name,
      [
        cardSlot('payment', [
          summaryCard(payment),
          ...(news ? [card(news.title, news.text)] : []),
          factsCard(factsOf(payment, order)),
        ]),
        ...boughtPlan(order?.recharge),
        ...(buttons.length > 0 ? [slot('buttons', widget('BUTTON_LIST_WIDGET', data))] : []),
      ],
      {
        pageTitle: payment.entryType === 'REQUESTED' ? 'Request' : 'Payment',
        ...(mayChange(payment) && neverCached),
      },
    );
  },
};

/**
 * In these two statuses the payment has not ended, so a stored page could show an outdated status.
 * For other statuses this is false, and spreading false into the page options adds nothing.
 */
const mayChange = ({ status }: Payment) => status === 'PENDING' || status === 'REQUESTED';

/** Shows the other party, the amount, the time and the status of the payment. */
function summaryCard(payment: Payment): Card {
  const { verb, preposition, other, sum } = wordsFor(payment);
  const { status } = payment;
  // For a successful debit of ₹600 to Meera Iyer, the summary reads "Paid to", "Meera Iyer" and
  // "₹600", and the body starts with "Successful". The status given to summaryOf only picks the
  // colour of the first line.
  return card(other, undefined, undefined, {
    ...summaryOf({ title: `${verb} ${preposition}`, status, name: other, amount: sum }),
    avatar: { charToShow: other },
    body: [{ title: richText(`${statusOf(payment)}, ${timeOf(payment)}`) }],
  });
}

/** The button that shares the payment. Requests for money can't be shared. */
function sharing(payment: Payment) {
  const { verb, sum, preposition, other } = wordsFor(payment);
  // Joined by line breaks, such as "Paid ₹600 to Meera Iyer", then the time, then the transaction
  // ID.
  const lines = [
    `${verb} ${sum} ${preposition} ${other}`,
    timeOf(payment),
    `UPI transaction ID: ${payment.upiRequestId}`,
  ];
  const shareContext = { text: { text: lines.join('\n') } };
  return payment.entryType === 'REQUESTED'
    ? []
    : [button('Share', action('CLIENT_SHARE_IMAGE', { params: { dataAction: { shareContext } } }))];
}
