import { entryType, SELF_PAY, txnStatus } from '@/db/columns';
import { ownEntry } from '@/platform/json';
import { capitalize } from '@/platform/text/labels';
import { formatEpochToDDMMMyy } from '@/platform/time/dates';
import type { HistoryRow } from './HistoryRow';

/** The content of a payment's card in the history. */
export interface HistoryCardContent {
  picture: CardPicture;
  /** The name of the other party. */
  title: string;
  date: string;
  amount: string;
  amountTone: 'FADED' | 'RECEIVED' | 'PLAIN';
  /** The line below the amount. */
  note?: CardNote;
  /** The whole content as a text for screen readers. */
  label: string;
}

/**
 * The picture shows the first letter of the other party's name, with or without the UPI Lite badge,
 * or a logo in its place.
 */
export type CardPicture = 'LETTER' | 'LETTER_WITH_BADGE' | 'UPI_LITE' | 'SELF_PAY';

export interface CardNote {
  text?: string;
  tone: 'CASHBACK' | 'FAILED' | 'PENDING' | 'REQUESTED' | 'PLAIN';
  hasCashbackIcon?: boolean;
  hasAutopayBadge?: boolean;
}

export function historyCardContent(row: HistoryRow): HistoryCardContent {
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

/** Payments to or from the UPI Lite wallet have one of these purpose codes. */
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

/** The transaction type of autopay, which repeats payments without asking the user each time. */
const MANDATE = 'MANDATE';

/** Returns the line below the amount. Successful payments only have one for cashback or autopay. */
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

/** Returns the label's texts about cashback and autopay. Every label already has the status. */
function extrasOf(note: CardNote | undefined): (string | undefined)[] {
  return [
    note?.tone === 'CASHBACK' ? `Cashback: ${note.text}` : undefined,
    note?.hasAutopayBadge ? 'Autopay' : undefined,
  ];
}
