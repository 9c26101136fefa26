/*
 * Keeps the user on a waiting page while a payment is pending. waitFor answers a request by
 * sending the app to that page with the payment's id in the address, and pendingPayment then finds
 * the payment and gives the app what it needs to poll: the status call, the timing and the receipt
 * to fall back on.
 */
import type { ActionResponseContext } from '@/network/wire/answer';
import type { LoadingWidgetData, StatusApi } from '@/network/wire/polling';
import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { waitingTexts } from '../builders/message.ts';
import { neverCached, page, slot, widget } from '../builders/page.ts';
import { titleSlot } from '../builders/widgets.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { reasonToWait } from './paymentWords.ts';
import { openNewReceipt } from './receipt.ts';

export const PENDING_PAGE = '/txn/pending';
export const PAYMENT_STATUS_PATH = 'api/kv/1/upi/txn/status';

/** Opens the page that waits until the payment has ended. */
export function waitFor(payment: Payment): ActionResponseContext {
  // The page itself states the polling type again. Both come from pollingTypeOf, so they agree for
  // the same payment.
  const pollingContext = { pollingType: pollingTypeOf(payment) };
  const action = navigate(`${PENDING_PAGE}?id=${payment.upiRequestId}`, {
    params: { requestContext: { pollingContext } },
  });
  return { type: 'DEFAULT_ACTION_RESPONSE', action };
}

/**
 * Separates bills from other payments by the same test that openNewReceipt uses to choose the
 * receipt's path.
 */
const pollingTypeOf = ({ paymentSource }: Payment) =>
  paymentSource === 'BILLS' ? 'BILLS_ORDER' : 'TRANSACTION';

/**
 * The id travels in the body, so the path is the same for each payment and for both polling types.
 */
export const paymentStatusCall = (id: string): StatusApi => ({
  url: PAYMENT_STATUS_PATH,
  method: 'POST',
  postRequestBody: { id },
});

export const pendingPayment: PageSource = {
  // The page is never cached, whether the payment is found or not, because it is only true for as
  // long as the payment is pending. The receipt in the fallback looks the payment up again, so it
  // can show a status that has changed since this page was built.
  answer: ({ user, query }) => {
    const name = { pn: 'PendingPayment', pgid: 'pending_payment' };
    const id = query.get('id') ?? '';
    const [payment] = user.records.ledger.find([id]);
    if (!payment) {
      return page(name, [titleSlot('We can’t find this payment')], neverCached);
    }
    const data: LoadingWidgetData = {
      items: [
        {
          image: { height: 240, width: 240 },
          ...waitingTexts(`Paying ${payment.payeeName ?? ''}`, reasonToWait(payment)),
        },
      ],
      pollingContext: {
        pollingType: pollingTypeOf(payment),
        interval: 2000,
        threshold: 20_000,
        statusApi: paymentStatusCall(id),
        fallBackAction: openNewReceipt(payment, { mode: 'persist_homepage' }),
      },
    };
    return page(name, [slot('waiting', widget('LOADING_WIDGET', data))], neverCached);
  },
};
