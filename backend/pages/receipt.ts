import type { Action } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { RichCard } from '@/network/wire/card';
import type { PageData, PageNudges } from '@/network/wire/page';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { LoadingWidgetData, StatusApi } from '@/network/wire/polling';
import type { PaymentDetailsValue, ReceiptBarData } from '@/network/wire/receipt';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { click, neverCopied, page, slot, widget } from '../builders/page.ts';
import { button, card, cardSlot, richText, titleSlot } from '../builders/widgets.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { askAmount } from './amount.ts';

export const RECEIPT_PAGE = '/txn/details_v3';
export const PENDING_PAGE = '/txn/pending';
export const PAYMENT_STATUS_PATH = 'api/kv/1/upi/txn/status';

const name = { pn: 'Receipt', pgid: 'receipt' };

/** Opens the receipt of a payment; one that was made just now is celebrated. */
export function openReceipt(
  id: string | undefined,
  source: 'TRANSACTION' | 'HISTORY',
  params?: Action['params'],
): Action {
  const url = `${RECEIPT_PAGE}?transactionId=${id}&source=${source}`;
  return navigate(url, { screenType: 'TxnDetailV3', params });
}

/** Leads to the receipt of a payment that has ended, and tells the app that has asked for it. */
export function resultOf(
  { upiRequestId, status }: Payment,
  mode: SendMoneyMode | undefined,
): ActionResponseContext {
  const receipt = openReceipt(upiRequestId, 'TRANSACTION', { transactionstatus: status });
  return mode === 'INTENT'
    ? {
        type: 'INTENT_ACTION_RESPONSE',
        action: receipt,
        closeIntentData: { Status: status === 'SUCCESS' ? 'SUCCESS' : 'FAILURE' },
      }
    : { type: 'DEFAULT_ACTION_RESPONSE', action: receipt };
}

const pollingType = 'TRANSACTION';

/** Leads to the page that waits for the end of a payment. */
export function waitFor(id: string): ActionResponseContext {
  const params = { requestContext: { pollingContext: { pollingType } } };
  const open = navigate(`${PENDING_PAGE}?id=${id}`, { params });
  return { type: 'DEFAULT_ACTION_RESPONSE', action: open };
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

const rupees = new Intl.NumberFormat('en-IN', {
  style: 'currency',
  currency: 'INR',
  trailingZeroDisplay: 'stripIfInteger',
});
const moment = new Intl.DateTimeFormat('en-IN', {
  dateStyle: 'medium',
  timeStyle: 'short',
  timeZone: 'Asia/Kolkata',
});

interface Look {
  title: string;
  overlay: string;
  /** Of the animation. */
  source: string;
}

/** How a payment stands; anything else has failed. */
const looks: Readonly<Record<string, Look>> = {
  SUCCESS: { title: 'Paid to', overlay: 'Paid', source: 'SUCCESS' },
  PENDING: { title: 'On its way to', overlay: 'On its way', source: 'PENDING' },
};
const failed: Look = { title: 'Not paid to', overlay: 'Payment failed', source: 'FAILED' };

/** Shows a payment as it stands now. */
export const receipt: PageSource = {
  answer: ({ user, query }) => {
    const [payment] = user.records.ledger.find([query.get('transactionId') ?? '']);
    if (!payment) {
      return page(name, [titleSlot('There is no such payment')], neverCopied);
    }
    const look = looks[payment.status] ?? failed;
    const isNew = query.get('source') === 'TRANSACTION';
    const pageData: PageData = {
      layoutParams: { headerHeight: 550 },
      navigationBar: widget('COLLAPSIBLE_NAVIGATION_BAR', barOf(payment, look)),
      pageNudges: isNew ? nudgesOf(payment, look) : undefined,
      ...(payment.status === 'PENDING' && neverCopied),
    };
    return page(name, [factsOf(payment)], pageData);
  },
};

function nudgesOf({ upiRequestId, status }: Payment, { source, overlay }: Look): PageNudges {
  const value = { icon: { source, height: 200 }, title: { value: richText(overlay) } };
  return {
    AUDIO: status === 'SUCCESS' ? { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' } : undefined,
    OVERLAY: {
      // The end of a payment is celebrated also where the receipt has shown that it was on its way.
      nudgeId: status === 'PENDING' ? `${upiRequestId} ${status}` : upiRequestId,
      widget: widget('OVERLAY', { card: { value } }),
    },
  };
}

function barOf(payment: Payment, { title }: Look): ReceiptBarData {
  const { payeeName = '', payeeVpa, amount = 0 } = payment;
  const details: PaymentDetailsValue = {
    superTitle: richText(title),
    title: { value: richText(payeeName) },
    description: { value: richText(rupees.format(amount)) },
  };
  const facts: RichCard = {
    type: 'PrimitiveCard',
    cardType: 'TRANSACTION_DETAILS',
    title: { value: richText(`UPI transaction ${payment.upiRequestId}`) },
    description: { value: richText(moment.format(payment.epochTimestamp)) },
  };
  const share = action('CLIENT_SHARE', {
    tracking: click(name, 'ShareReceipt', 'RECEIPT'),
    params: {
      dataAction: {
        shareContext: {
          shareType: 'SCREENSHOT',
          text: { text: `${title} ${payeeName}: ${rupees.format(amount)}` },
        },
      },
    },
  });
  const more: RichCard = {
    type: 'RichCard',
    cardType: 'MORE_DETAILS',
    actionButtons: [
      button('Share', share),
      button('Pay again', askAmount('VPA', payeeVpa), { buttonViewType: 'OUTLINE' }),
    ],
  };
  return {
    collapsedWidget: widget('RECEIPT', { renderableComponents: [{ value: details }] }),
    expandedWidget: widget('RECEIPT', {
      renderableComponents: [
        { value: { ...details, cardType: 'PAYMENT_DETAILS' } },
        { value: facts },
        { value: more },
      ],
    }),
  };
}

function factsOf(payment: Payment) {
  const { upiRequestId, payerBankName, payerBankMaskedAccountNumber, payeeVpa } = payment;
  return cardSlot('facts', [
    card('UPI transaction id', upiRequestId),
    card('From', `${payerBankName} ${payerBankMaskedAccountNumber}`),
    card('To', payeeVpa),
    card('Time', moment.format(payment.epochTimestamp)),
    ...(payment.failureReason ? [card('Why it failed', payment.failureReason)] : []),
  ]);
}
