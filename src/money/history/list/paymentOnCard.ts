import { entryType, SELF_PAY, txnStatus } from '@/db/columns';
import { ownEntry } from '@/platform/json';
import { capitalize } from '@/platform/text/labels';
import { formatEpochToDDMMMyy } from '@/platform/time/dates';
import type { HistoryRow } from './HistoryRow';

/** What the card of a payment shows. */
export interface PaymentOnCard {
  picture: CardPicture;
  /** The other party. */
  title: string;
  date: string;
  amount: string;
  amountTone: 'FADED' | 'RECEIVED' | 'PLAIN';
  /** Below the amount. */
  note?: CardNote;
  /** All of it for people who don't see it. */
  label: string;
}

/** The other party's letter, with or without the wallet's badge, or what stands in its place. */
export type CardPicture = 'LETTER' | 'LETTER_WITH_BADGE' | 'UPI_LITE' | 'SELF_PAY';

export interface CardNote {
  text?: string;
  tone: 'CASHBACK' | 'FAILED' | 'PENDING' | 'REQUESTED' | 'PLAIN';
  hasCashbackIcon?: boolean;
  hasAutopayBadge?: boolean;
}

export function paymentOnCard(row: HistoryRow): PaymentOnCard {
  const isCredit = row.entryType === entryType.credit;
  const party = (isCredit ? row.payerName : row.payeeName) ?? '';
  const title = capitalize(party);
  const date = formatEpochToDDMMMyy(row.epochTimestamp ?? 0);
  const sign = isCredit && row.status === txnStatus.success ? '+' : '';
  const amount = `${sign}₹${row.amount ?? 0}`;
  const note = noteOf(row);
  return {
    picture: pictureOf(row, party),
    title,
    date,
    amount,
    amountTone: fadedStatuses.has(row.status) ? 'FADED' : isCredit ? 'RECEIVED' : 'PLAIN',
    note,
    label: [title, amount, capitalize(row.status), ...extrasOf(note), date]
      .filter(Boolean)
      .join(', '),
  };
}

const fadedStatuses: ReadonlySet<unknown> = new Set([
  txnStatus.pending,
  txnStatus.failed,
  txnStatus.declined,
  txnStatus.expired,
]);

/** Payments of the on-device wallet carry one of these purpose codes. */
const upiLitePurposeCodes: readonly string[] = ['41', '42', '43', '44', '71', '82'];
const upiLiteSendMoneyPurposeCode = '44';

function pictureOf({ purposeCode = '', ...row }: HistoryRow, party: string): CardPicture {
  if (purposeCode === upiLiteSendMoneyPurposeCode) {
    return 'LETTER_WITH_BADGE';
  }
  if (upiLitePurposeCodes.includes(purposeCode)) {
    return 'UPI_LITE';
  }
  return row.entryType === entryType.debit && party === SELF_PAY ? 'SELF_PAY' : 'LETTER';
}

/** The type of a payment that the user has allowed to repeat by itself. */
const MANDATE = 'MANDATE';

/** A success says nothing of itself. */
function noteOf(row: HistoryRow): CardNote | undefined {
  if (row.rewardsCashbackString) {
    return { text: row.rewardsCashbackString, tone: 'CASHBACK', hasCashbackIcon: true };
  }
  const isSuccess = row.status === txnStatus.success;
  const hasCashbackIcon = isSuccess && Boolean(row.rewardsCashback);
  if (row.transactionType === MANDATE) {
    return { tone: 'PLAIN', hasCashbackIcon, hasAutopayBadge: true };
  }
  if (hasCashbackIcon) {
    const { rewardsCashback, rewardsCashbackPercent } = row;
    const text = rewardsCashbackPercent ? `${rewardsCashback}%` : `₹${rewardsCashback}`;
    return { text, tone: 'CASHBACK', hasCashbackIcon };
  }
  return isSuccess || !row.status
    ? undefined
    : { text: capitalize(row.status), tone: ownEntry(noteTones, row.status) ?? 'PLAIN' };
}

const noteTones: Readonly<Record<string, CardNote['tone']>> = {
  [txnStatus.failed]: 'FAILED',
  [txnStatus.declined]: 'FAILED',
  [txnStatus.expired]: 'FAILED',
  [txnStatus.pending]: 'PENDING',
  [txnStatus.requested]: 'REQUESTED',
};

/** Beyond the status, which is told of every payment. */
function extrasOf(note: CardNote | undefined): (string | undefined)[] {
  return [
    note?.tone === 'CASHBACK' ? `Cashback: ${note.text}` : undefined,
    note?.hasAutopayBadge ? 'Autopay' : undefined,
  ];
}
