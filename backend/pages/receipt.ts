import type { Action, ActionParams } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { PageNudges } from '@/network/wire/page';
import type { SendMoneyInitParams } from '@/network/wire/payment';
import type { ReceiptBarData } from '@/network/wire/receipt';
import type { FontWeight } from '@/network/wire/style';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { click, neverCached, page, widget } from '../builders/page.ts';
import { button, card, cardSlot, richText, titleSlot, type Card } from '../builders/widgets.ts';
import { readPaymentText } from '../codes/paymentText.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { orderWithId, type PlacedOrder } from '../orders/orders.ts';
import { boughtPlan } from '../recharges/recharges.ts';
import { hasGift } from '../rewards/gifts.ts';
import { ACCOUNTS_PAGE } from './bankAccounts.ts';
import { payAgain } from './payAgain.ts';
import {
  accountOf,
  factsOf,
  walletEndOf,
  reassurance,
  subjectOf,
  timeOf,
  wordsFor,
} from './paymentWords.ts';
import { factsCard, receiptBar } from './receiptBar.ts';
import { giftIcon, openGiftOf } from './rewards.ts';

export const RECEIPT_PAGE = '/txn/details_v3';
export const BILL_RECEIPT_PAGE = '/txn/details_v3/bills';

const name = { pn: 'Receipt', pgid: 'receipt' };

/**
 * Opens the receipt of a payment. The source "TRANSACTION" is for a payment that was made just now:
 * its receipt begins with an animation.
 */
export function openReceipt(
  id: string,
  source: 'TRANSACTION' | 'HISTORY',
  params?: ActionParams,
): Action {
  // This tells the app that the payment has just ended, so that it reports how long that took.
  const context = source === 'TRANSACTION' ? '&sourceContext=TRANSACTION' : '';
  const url = `${RECEIPT_PAGE}?transactionId=${id}&source=${source}${context}`;
  return navigate(url, { screenType: 'TxnDetailV3', params });
}

/** Opens the receipt of a new payment. Bills and recharges have their own path. */
export function openNewReceipt(
  { upiRequestId, paymentSource }: Payment,
  params: ActionParams,
): Action {
  const url = `${BILL_RECEIPT_PAGE}?upiRequestId=${upiRequestId}&paymentSource=BILLS`;
  return paymentSource === 'BILLS'
    ? navigate(url, { screenType: 'TxnDetailV3', params })
    : openReceipt(upiRequestId, 'TRANSACTION', params);
}

/** Opens the receipt of a payment that has ended. An app that has asked for it gets the result. */
export function resultOf(
  payment: Payment,
  { mode, paymentAddress = '' }: Partial<SendMoneyInitParams> = {},
): ActionResponseContext {
  const { status } = payment;
  const receipt = openNewReceipt(payment, { transactionstatus: status });
  const askedBy = readPaymentText(mode, paymentAddress)?.askedBy;
  // If a web page inside the app has asked, there is no other app that could take a result.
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

/** The receipt of a payment, with its present status. */
export const receipt: PageSource = {
  answer: ({ state, user, query, origin }) => {
    const id = query.get('transactionId') ?? query.get('upiRequestId') ?? '';
    const [payment] = user.records.ledger.find([id]);
    if (!payment) {
      return page(name, [titleSlot('We can’t find this payment')], neverCached);
    }
    const order = orderWithId(state, user, payment.upiRequestId);
    const isNew = query.get('source') === 'TRANSACTION' || query.has('paymentSource');
    return page(
      name,
      [...boughtPlan(order?.recharge), cardSlot('facts', [factsCard(factsOf(payment, order))])],
      {
        layoutParams: { headerHeight: 550, padding: '16px 0px' },
        navigationBar: widget('COLLAPSIBLE_NAVIGATION_BAR', barOf(payment, origin, order)),
        pageNudges: isNew ? nudgesOf(payment) : undefined,
        ...(payment.status === 'PENDING' && neverCached),
      },
    );
  },
};

const animated = new Set(['SUCCESS', 'PENDING']);

function nudgesOf(payment: Payment): PageNudges {
  const { upiRequestId, status } = payment;
  const source = animated.has(status) ? status : 'FAILED';
  const { verb, sum, preposition, other } = wordsFor(payment);
  const line = (text: string, fontSize: number, fontWeight: FontWeight) => ({
    value: richText(text, {
      style: { fontSize, lineHeight: fontSize + 8, fontWeight, color: '#1D2939' },
    }),
  });
  const title = line(sum, 32, 'bold');
  const description = line(`${verb} ${preposition} ${other}`, 16, 'medium');
  return {
    AUDIO: status === 'SUCCESS' ? { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' } : undefined,
    OVERLAY: {
      // The app shows an overlay once for each id. A pending payment has an id of its own, so that
      // the end of the payment is shown too.
      nudgeId: status === 'PENDING' ? `${upiRequestId} ${status}` : upiRequestId,
      widget: { data: { card: { value: { icon: { source, height: 200 }, title, description } } } },
    },
  };
}

function barOf(payment: Payment, origin: string, order?: PlacedOrder): ReceiptBarData {
  const { verb, sum, preposition, other } = wordsFor(payment);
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
  return receiptBar(origin, {
    title: `${verb} ${preposition}`,
    status: payment.status,
    name: other,
    amount: sum,
    time: [order && subjectOf(order), timeOf(payment)].filter(Boolean).join('\n'),
    facts: factsOf(payment),
    buttons: [button('Share', share), ...payAgain(payment, order)],
    below: cardsBelow(payment, origin),
    isRecharge: order?.recharge !== undefined,
  });
}

/**
 * The card below the receipt. It explains why the money has not arrived, or else offers a gift or a
 * link to the balance.
 */
function cardsBelow(payment: Payment, origin: string): Card[] {
  const { title, text } = reassurance(payment) ?? {};
  if (title) {
    return [card(title, text, undefined, wide)];
  }
  if (hasGift(payment)) {
    const text = 'Open it to see what you have won';
    return [
      card('A gift for this payment', text, openGiftOf(payment), {
        ...wide,
        icon: giftIcon(origin),
      }),
    ];
  }
  const end = payment.entryType === 'CREDIT' ? 'payee' : 'payer';
  const account = accountOf(payment, end);
  return account && walletEndOf(payment) !== end
    ? [card('Check your balance', account, navigate(ACCOUNTS_PAGE), wide)]
    : [];
}

/** As wide as the receipt above it. */
const wide = { style: { width: 312 } };
