import type { Action, ActionParams } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { PageNudges } from '@/network/wire/page';
import type { SendMoneyInitParams } from '@/network/wire/payment';
import type { ReceiptBarData } from '@/network/wire/receipt';
import type { FontWeight } from '@/network/wire/style';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { click, neverCopied, page, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { button, card, cardSlot, richText, titleSlot, type Card } from '../builders/widgets.ts';
import { readPaymentText } from '../codes/paymentText.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { SELF_PAY } from '../ledger/parties.ts';
import { orderWithId, type PlacedOrder } from '../orders/orders.ts';
import { boughtPlan } from '../recharges/recharges.ts';
import { hasGift } from '../rewards/gifts.ts';
import { askAmount } from './amount.ts';
import { receiptBar } from './receiptBar.ts';
import { openForPhone, PLAN_PAGE } from './rechargePlans.ts';
import { openGiftOf } from './rewards.ts';

export const RECEIPT_PAGE = '/txn/details_v3';
export const BILL_RECEIPT_PAGE = '/txn/details_v3/bills';

const name = { pn: 'Receipt', pgid: 'receipt' };

/** Opens the receipt of a payment. One that was made just now is celebrated. */
export function openReceipt(
  id: string,
  source: 'TRANSACTION' | 'HISTORY',
  params?: ActionParams,
): Action {
  // By this the app tells that a payment has ended here, and reports how long it took.
  const context = source === 'TRANSACTION' ? '&sourceContext=TRANSACTION' : '';
  const url = `${RECEIPT_PAGE}?transactionId=${id}&source=${source}${context}`;
  return navigate(url, { screenType: 'TxnDetailV3', params });
}

/** The same for a payment that was made just now. A recharge has an address of its own. */
export function openNewReceipt(
  { upiRequestId, paymentSource }: Payment,
  params: ActionParams,
): Action {
  const url = `${BILL_RECEIPT_PAGE}?upiRequestId=${upiRequestId}&paymentSource=BILLS`;
  return paymentSource === 'BILLS'
    ? navigate(url, { screenType: 'TxnDetailV3', params })
    : openReceipt(upiRequestId, 'TRANSACTION', params);
}

/** Leads to the receipt of a payment that has ended, and tells the app that has asked for it. */
export function resultOf(
  payment: Payment,
  { mode, paymentAddress = '' }: Partial<SendMoneyInitParams> = {},
): ActionResponseContext {
  const { status } = payment;
  const receipt = openNewReceipt(payment, { transactionstatus: status });
  const askedBy = readPaymentText(mode, paymentAddress)?.askedBy;
  // A web page inside the app has no other app behind it that could take a result.
  if (mode !== 'INTENT' || askedBy === 'WEB_PAGE') {
    return { type: 'DEFAULT_ACTION_RESPONSE', action: receipt };
  }
  return {
    type: askedBy === 'PARTNER_CARDS' ? 'IN_APP_INTENT_ACTION_RESPONSE' : 'INTENT_ACTION_RESPONSE',
    action: receipt,
    closeIntentData: { Status: status === 'SUCCESS' ? 'SUCCESS' : 'FAILURE' },
    pageTimeout: 3000,
  };
}

/** A payment as it stands now. */
export const receipt: PageSource = {
  answer: ({ state, user, query, origin }) => {
    const id = query.get('transactionId') ?? query.get('upiRequestId') ?? '';
    const [payment] = user.records.ledger.find([id]);
    if (!payment) {
      return page(name, [titleSlot('There is no such payment')], neverCopied);
    }
    const facts = Object.entries(factsOf(payment)).map(([title, text]) => card(title, text));
    const order = orderWithId(state, user, payment.upiRequestId);
    const isNew = query.get('source') === 'TRANSACTION' || query.has('paymentSource');
    return page(name, [...boughtPlan(order?.recharge), cardSlot('facts', facts)], {
      layoutParams: { headerHeight: 550, padding: '16px 0px' },
      navigationBar: widget('COLLAPSIBLE_NAVIGATION_BAR', barOf(payment, origin, order)),
      pageNudges: isNew ? nudgesOf(payment) : undefined,
      ...(payment.status === 'PENDING' && neverCopied),
    });
  },
};

/** The payment in words: "Paid" "₹600" "to" "Meera Iyer". */
export function wordsFor({ entryType, status, amount = 0, payeeName, payerName }: Payment) {
  const sum = rupees.format(amount);
  return entryType === 'CREDIT'
    ? { verb: 'Received', sum, preposition: 'from', other: payerName }
    : { verb: verbs[status] ?? 'Not paid', sum, preposition: 'to', other: payeeName };
}

const verbs: Readonly<Record<string, string>> = { SUCCESS: 'Paid', PENDING: 'Paying' };

function nudgesOf(payment: Payment): PageNudges {
  const { upiRequestId, status } = payment;
  const source = status in verbs ? status : 'FAILED';
  const { verb, sum, preposition, other } = wordsFor(payment);
  const line = (text: string, fontSize: number, fontWeight: FontWeight) => ({
    value: richText(text, {
      style: { fontSize, lineHeight: fontSize + 8, fontWeight, color: '#1D2939' },
    }),
  });
  const title = line(verb, 24, 'bold');
  const description = line(`${sum} ${preposition} ${other}`, 16, 'medium');
  return {
    AUDIO: status === 'SUCCESS' ? { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' } : undefined,
    OVERLAY: {
      // The end of a payment also shows where the receipt has said that it was on its way.
      nudgeId: status === 'PENDING' ? `${upiRequestId} ${status}` : upiRequestId,
      widget: { data: { card: { value: { icon: { source, height: 200 }, title, description } } } },
    },
  };
}

function barOf(payment: Payment, origin: string, order?: PlacedOrder): ReceiptBarData {
  const recharge = order?.recharge;
  const { epochTimestamp, payeeVpa, status } = payment;
  const { verb, sum, preposition, other = '' } = wordsFor(payment);
  const share = action('CLIENT_SHARE', {
    tracking: click(name, 'ShareReceipt', 'RECEIPT'),
    params: {
      dataAction: {
        shareContext: {
          shareType: 'SCREENSHOT',
          text: { text: `${verb} ${sum} ${preposition} ${other}` },
        },
      },
    },
  });
  const payAgain = recharge
    ? button('Plans', openForPhone(PLAN_PAGE, recharge.phone, 'Recharge'), secondary)
    : button('Pay again', askAmount('VPA', payeeVpa), secondary);
  // A bill or a deposit is only paid by an order: money for its payee's address alone would be lost.
  const canPayAgain = isToOthers(payment) && (recharge || !(order?.to || order?.isBill));
  return receiptBar(origin, {
    title: `${verb} ${preposition}`,
    status,
    name: other,
    amount: sum,
    time: moment.format(epochTimestamp),
    facts: factsOf(payment),
    buttons: [button('Share', share), ...(canPayAgain ? [payAgain] : [])],
    below: newsOf(payment),
    isRecharge: recharge !== undefined,
  });
}

const secondary = { buttonViewType: 'SOLID_SECONDARY' } as const;

const isToOthers = ({ entryType, payeeName }: Payment) =>
  entryType === 'DEBIT' && payeeName !== SELF_PAY;

/** As the receipt above it. */
const wide = { style: { width: 312 } };

/** What whoever has just paid asks next. */
function newsOf(payment: Payment): Card[] {
  const { status, failureReason } = payment;
  const news = (title: string, text?: string, opens?: Action) => [card(title, text, opens, wide)];
  switch (status) {
    case 'SUCCESS':
      return hasGift(payment)
        ? news('A gift for this payment', 'Open it to see what you have won', openGiftOf(payment))
        : [];
    case 'PENDING':
      return news(reasonToWait(payment), 'You need not pay again');
    default:
      return news('Your money is safe', failureReason);
  }
}

export const reasonToWait = ({ paymentSource }: Payment) =>
  `${paymentSource === 'BILLS' ? 'The operator' : 'Their bank'} takes a little longer`;

const moment = new Intl.DateTimeFormat('en-IN', {
  dateStyle: 'medium',
  timeStyle: 'short',
  timeZone: 'Asia/Kolkata',
});

function factsOf({ failureReason, remarks, ...payment }: Payment): Record<string, string> {
  return {
    ...(failureReason && { 'Why it failed': failureReason }),
    From: endOf(payment.payerVpa, payment.payerBankName, payment.payerBankMaskedAccountNumber),
    To: endOf(payment.payeeVpa, payment.payeeBankName, payment.payeeBankMaskedAccountNumber),
    ...(remarks && { Note: remarks }),
    'UPI transaction ID': payment.upiRequestId,
  };
}

/** An address, and below it the account behind it as far as that is known. */
const endOf = (address: string | undefined, ...account: (string | undefined)[]) =>
  [address, account.filter(Boolean).join(' ')].filter(Boolean).join('\n');
