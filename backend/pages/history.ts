import type { KeyValueWidgetData, MarkdownWidgetData } from '@/network/wire/list';
import type { PageData, PageResponse, Slot } from '@/network/wire/page';
import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { neverCopied, page, slot, widget } from '../builders/page.ts';
import { card, cardSlot, richText, titleSlot } from '../builders/widgets.ts';
import { orderWithId } from '../orders/orders.ts';
import { boughtPlan } from '../recharges/recharges.ts';
import { wordsFor } from './receipt.ts';

export const RECHARGES_PAGE = '/dev/recharges';
/** Of one payment, by its id or that of its UPI request. */
export const PAYMENT_PAGE = '/txn/details_v2';
export const BILL_PAGE = '/bills/transaction/version2/detail/v1';

/** All payments: the app lists those that it has stored. */
export const history: PageSource = {
  answer: () =>
    ledgerPage({ pn: 'History', pgid: 'history' }, 'Transactions', [
      {
        ...cardSlot('statement', [
          card('Statement', 'Your payments as a PDF', navigate('/dev/statement')),
        ]),
        layoutParams: {},
      },
    ]),
};

/** Only recharges, if it is opened with the screen type "BillsHistory". */
export const recharges: PageSource = {
  answer: () => ledgerPage({ pn: 'Recharges', pgid: 'recharges' }, 'Recharges', []),
};

function ledgerPage(
  name: Parameters<typeof page>[0],
  pageTitle: PageData['pageTitle'],
  slots: Slot[],
): PageResponse {
  const text = 'These are all your payments.';
  const footer = widget<MarkdownWidgetData>('MARKDOWN_WIDGET', { text });
  // A new version would have the app begin its list again.
  const ledger = {
    ...slot('ledger', widget('CLIENT_TRANSACTION_HISTORY_WIDGET', {}), { padding: '16px 0px' }),
    dataId: 'ledger-1',
  };
  // The app's own layouts of the history have room at their sides; a plain page takes it from here.
  const layoutParams = { backgroundColor: '#F9FAFB', padding: '0px 24px' };
  return page(name, [...slots, ledger], { pageTitle, footer, layoutParams });
}

export const paymentDetails: PageSource = {
  answer: ({ state, user, query }) => {
    const name = { pn: 'PaymentDetails', pgid: 'payment_details' };
    const id = query.get('transactionId') ?? query.get('upiRequestId') ?? '';
    const [payment] = user.records.ledger.find([id]);
    if (!payment) {
      return page(name, [titleSlot('There is no such payment')], neverCopied);
    }
    const { other = '', sum } = wordsFor(payment);
    const { status, transactionId } = payment;
    const facts = { Name: other, Amount: sum, Status: status, 'Transaction ID': transactionId };
    const keyValuePairs = Object.entries(facts).map(([key, value]) => ({
      richTextKey: richText(key),
      richTextValue: richText(value),
    }));
    return page(
      name,
      [
        slot('facts', widget<KeyValueWidgetData>('KEY_VALUE', { keyValuePairs })),
        ...boughtPlan(orderWithId(state, user, payment.upiRequestId)?.recharge),
      ],
      {
        pageTitle: 'Payment',
        ...(status === 'PENDING' && neverCopied),
      },
    );
  },
};
