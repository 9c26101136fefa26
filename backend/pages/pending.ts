import type { ActionResponseContext } from '@/network/wire/answer';
import type { LoadingWidgetData, StatusApi } from '@/network/wire/polling';
import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { neverCopied, page, slot, widget } from '../builders/page.ts';
import { openReceipt } from './receipt.ts';

export const PENDING_PAGE = '/txn/pending';
export const PAYMENT_STATUS_PATH = 'api/kv/1/upi/txn/status';

const pollingType = 'TRANSACTION';

/** Leads to the page that waits for the end of a payment. */
export function waitFor(id: string): ActionResponseContext {
  const params = { requestContext: { pollingContext: { pollingType } } };
  const action = navigate(`${PENDING_PAGE}?id=${id}`, { params });
  return { type: 'DEFAULT_ACTION_RESPONSE', action };
}

export const paymentStatusCall = (id: string): StatusApi => ({
  url: PAYMENT_STATUS_PATH,
  method: 'POST',
  postRequestBody: { id },
});

export const pendingPayment: PageSource = {
  answer: ({ user, query }) => {
    const id = query.get('id') ?? '';
    const [payment] = user.records.ledger.find([id]);
    const data: LoadingWidgetData = {
      items: [
        {
          image: { height: 240, width: 240 },
          title: { text: `Paying ${payment?.payeeName ?? ''}` },
          subTitle: { text: 'Their bank takes a little longer' },
        },
      ],
      pollingContext: {
        pollingType,
        interval: 2000,
        threshold: 20_000,
        statusApi: paymentStatusCall(id),
        fallBackAction: openReceipt(id, 'TRANSACTION', { mode: 'persist_homepage' }),
      },
    };
    return page(
      { pn: 'PendingPayment', pgid: 'pending_payment' },
      [slot('waiting', widget('LOADING_WIDGET', data))],
      neverCopied,
    );
  },
};
