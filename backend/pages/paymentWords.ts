import { rupees } from '../builders/rupees.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { SELF_PAY } from '../ledger/parties.ts';
import type { PlacedOrder } from '../orders/orders.ts';
import { cashbackOf } from '../rewards/gifts.ts';

/** The words for a payment, by its direction and status, such as "Paid" and "to". */
const directions = {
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
} satisfies Record<string, Direction>;

interface Direction {
  preposition: string;
  /** The verb for each status of the payment. */
  verbs: Readonly<Record<string, string>>;
  /** The verb for all other statuses. */
  otherwise: string;
}

const directionOf = ({ entryType }: Payment): Direction =>
  entryType === 'CREDIT' || entryType === 'REQUESTED' ? directions[entryType] : directions.DEBIT;

/** The parts of a sentence about the payment: "Paid", "₹600", "to" and "Meera Iyer". */
export function wordsFor(payment: Payment) {
  const { verbs, otherwise, preposition } = directionOf(payment);
  return {
    verb: verbs[payment.status] ?? otherwise,
    sum: rupees.format(payment.amount ?? 0),
    preposition,
    other: readable(otherPartyOf(payment)),
  };
}

/** Banks write some names in capitals, which are hard to read. */
const readable = (name: string) =>
  name === name.toUpperCase()
    ? name.toLowerCase().replace(/\b[a-z]/g, (letter) => letter.toUpperCase())
    : name;

function otherPartyOf(payment: Payment): string {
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

/** The subject of an order, such as the phone that was recharged. */
export const subjectOf = ({ description, recharge }: PlacedOrder): string =>
  [recharge?.phone.name, description].filter(Boolean).join(', ');

/** Further facts about a payment, by the names that the page shows for them. */
export function factsOf(payment: Payment, order?: PlacedOrder): Record<string, string> {
  const { entryType, payerVpa, payeeVpa, transactionType, remarks, upiRequestId } = payment;
  const earned = cashbackOf(payment);
  const cashback = earned > 0 ? rupees.format(earned) : payment.rewardsCashbackString;
  return {
    ...(order && { For: subjectOf(order) }),
    // A request has moved no money, so it has no accounts to show.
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

/** The payer's or payee's account, as far as it is known: "ICICI Bank credit card XX2001". */
export function accountOf(payment: Payment, end: 'payer' | 'payee'): string {
  const isCard = end === 'payer' && payment.paymentMethodType === 'CREDIT';
  return [
    payment[`${end}BankName`],
    isCard && 'credit card',
    // Users have only one wallet, so they don't know its number.
    walletEndOf(payment) !== end && payment[`${end}BankMaskedAccountNumber`],
  ]
    .filter(Boolean)
    .join(' ');
}

/** Whether the UPI Lite wallet pays or is paid. `undefined` if the payment doesn't involve it. */
export const walletEndOf = ({ purposeCode = '' }: Payment) => walletEnds[purposeCode];

/** The keys are NPCI's purpose codes: 41 opens the wallet, 42 loads it, 43 closes it, 44 pays. */
const walletEnds: Readonly<Record<string, 'payer' | 'payee'>> = {
  41: 'payee',
  42: 'payee',
  43: 'payer',
  44: 'payer',
};

/** Reassures a user whose payment has failed or is still pending. */
export function reassurance(payment: Payment): { title: string; text?: string } | undefined {
  const { status, failureReason } = payment;
  if (status === 'SUCCESS' || directionOf(payment) !== directions.DEBIT) {
    return undefined;
  }
  return status === 'PENDING'
    ? { title: reasonToWait(payment), text: 'You don’t need to pay again' }
    : { title: 'Your money is safe', text: failureReason };
}

export const reasonToWait = ({ paymentSource, payeeName }: Payment) =>
  `${paymentSource === 'BILLS' ? payeeName : 'Their bank'} is taking a little longer`;
