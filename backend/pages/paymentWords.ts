import { rupees } from '../builders/rupees.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { SELF_PAY } from '../ledger/parties.ts';
import type { PlacedOrder } from '../orders/orders.ts';
import { cashbackOf } from '../rewards/gifts.ts';

/** What a payment is called, by its way and its status: "Paid" is followed by "to Meera Iyer". */
const ways = {
  DEBIT: {
    preposition: 'to',
    verbs: { SUCCESS: 'Paid', PENDING: 'Paying' },
    otherwise: 'Not paid',
  },
  CREDIT: {
    preposition: 'from',
    verbs: { SUCCESS: 'Received', PENDING: 'Receiving', REQUESTED: 'Requested' },
    otherwise: 'Not received',
  },
  // Somebody asks the user for money.
  REQUESTED: {
    preposition: 'from',
    verbs: { REQUESTED: 'Request', EXPIRED: 'Expired request' },
    otherwise: 'Declined request',
  },
} satisfies Record<string, Way>;

interface Way {
  preposition: string;
  verbs: Readonly<Record<string, string>>;
  otherwise: string;
}

const wayOf = ({ entryType }: Payment): Way =>
  entryType === 'CREDIT' || entryType === 'REQUESTED' ? ways[entryType] : ways.DEBIT;

/** The payment in words: "Paid" "₹600" "to" "Meera Iyer". */
export function wordsFor(payment: Payment) {
  const { verbs, otherwise, preposition } = wayOf(payment);
  return {
    verb: verbs[payment.status] ?? otherwise,
    sum: rupees.format(payment.amount ?? 0),
    preposition,
    other: readable(otherEndOf(payment)),
  };
}

/** Banks write some names in capitals. */
const readable = (name: string) =>
  name === name.toUpperCase()
    ? name.toLowerCase().replace(/\b[a-z]/g, (letter) => letter.toUpperCase())
    : name;

function otherEndOf(payment: Payment): string {
  const { entryType, payerName = '', payeeName = '' } = payment;
  if (entryType === 'CREDIT') {
    return payerName;
  }
  return payeeName === SELF_PAY ? accountOf(payment, 'payee') || payeeName : payeeName;
}

const statuses: Readonly<Record<string, string>> = {
  SUCCESS: 'Successful',
  PENDING: 'Pending',
  FAILED: 'Failed',
  REQUESTED: 'Not paid yet',
  DECLINED: 'Declined',
  EXPIRED: 'Expired',
};

export const statusOf = ({ status }: Payment): string => statuses[status] ?? status;

export const timeOf = ({ epochTimestamp }: Payment): string => moment.format(epochTimestamp);

const moment = new Intl.DateTimeFormat('en-IN', {
  dateStyle: 'medium',
  timeStyle: 'short',
  timeZone: 'Asia/Kolkata',
});

/** What an order was for, such as the phone that was recharged. */
export const subjectOf = ({ description, recharge }: PlacedOrder): string =>
  [recharge?.phone.name, description].filter(Boolean).join(', ');

/** All else that is known of a payment, by its name. */
export function factsOf(payment: Payment, order?: PlacedOrder): Record<string, string> {
  const { entryType, payerVpa, payeeVpa, transactionType, remarks, upiRequestId } = payment;
  const earned = cashbackOf(payment);
  const cashback = earned > 0 ? rupees.format(earned) : payment.rewardsCashbackString;
  return {
    ...(order && { For: subjectOf(order) }),
    // No money has moved for a request.
    ...(entryType === 'REQUESTED'
      ? { 'UPI ID': payeeVpa ?? '' }
      : {
          From: linesOf(payerVpa, accountOf(payment, 'payer')),
          To: linesOf(payeeVpa, accountOf(payment, 'payee')),
        }),
    ...(remarks && { Note: remarks }),
    ...(transactionType === 'MANDATE' && { 'Paid by': 'Autopay' }),
    ...(cashback && { Cashback: cashback }),
    'UPI transaction ID': upiRequestId,
  };
}

const linesOf = (...lines: (string | undefined)[]) => lines.filter(Boolean).join('\n');

/** The account at one end, as far as it is known: "ICICI Bank credit card XX2001". */
export function accountOf(payment: Payment, end: 'payer' | 'payee'): string {
  const isCard = end === 'payer' && payment.paymentMethodType === 'CREDIT';
  return [
    payment[`${end}BankName`],
    isCard && 'credit card',
    // A wallet has no number but that of the account which fills it.
    walletEndOf(payment) !== end && payment[`${end}BankMaskedAccountNumber`],
  ]
    .filter(Boolean)
    .join(' ');
}

/** Where the wallet stands in a payment that concerns it. */
export const walletEndOf = ({ purposeCode = '' }: Payment) => walletEnds[purposeCode];

/** By NPCI's codes: the wallet is opened, loaded, closed, or pays somebody. */
const walletEnds: Readonly<Record<string, 'payer' | 'payee'>> = {
  41: 'payee',
  42: 'payee',
  43: 'payer',
  44: 'payer',
};

/** Explains a payment of the user that has failed or is still on its way. */
export function reassurance(payment: Payment): { title: string; text?: string } | undefined {
  const { status, failureReason } = payment;
  if (status === 'SUCCESS' || wayOf(payment) !== ways.DEBIT) {
    return undefined;
  }
  return status === 'PENDING'
    ? { title: reasonToWait(payment), text: 'You don’t need to pay again' }
    : { title: 'Your money is safe', text: failureReason };
}

export const reasonToWait = ({ paymentSource, payeeName }: Payment) =>
  `${paymentSource === 'BILLS' ? payeeName : 'Their bank'} is taking a little longer`;
