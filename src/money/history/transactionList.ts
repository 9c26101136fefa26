import { PaymentSource } from '@/db/columns';
import type { ImageValue, RichTextValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { formatEpochToCustomMonthYear } from '@/platform/time/dates';
import type { HistoryRow } from './list/HistoryRow';

/** The heading above the payments of a month. */
export interface MonthHeader {
  title: string;
}

/** Adds a heading for each month to the payments, which must be sorted from newest to oldest. */
export function formatTxnList(rows: readonly HistoryRow[]): (HistoryRow | MonthHeader)[] {
  const titles = new Set<string>();
  let month = { title: '', start: 0, end: 0 };
  return rows.flatMap((row) => {
    const time = row.epochTimestamp ?? 0;
    // Computing the month of every row would be slow: there can be thousands, and this runs again
    // whenever some are added.
    if (time < month.start || time >= month.end) {
      month = monthOf(time);
    }
    if (titles.has(month.title)) {
      return row;
    }
    titles.add(month.title);
    return [{ title: month.title }, row];
  });
}

function monthOf(time: number) {
  const date = new Date(time);
  const startOf = (month: number) => new Date(date.getFullYear(), month, 1).getTime();
  return {
    title: formatEpochToCustomMonthYear(time),
    start: startOf(date.getMonth()),
    end: startOf(date.getMonth() + 1),
  };
}

/** Returns the card that is shown in place of an empty history. */
export function getFailCardData(source?: string) {
  const { title, subtitle } = source === PaymentSource.BILLS ? noRecharges : noTransactions;
  return {
    type: 'ActionCardValue',
    actionIcon: null,
    icon: {
      type: 'ImageValue',
      source: staticImage('transaction/emnpty_txn_history.png'),
      alternateText: 'No transactions yet!',
      height: 150,
      width: 140,
      style: { marginBottom: 16 },
    } satisfies ImageValue,
    style: { alignItems: 'center', flex: 1 },
    subtitle: centredText(subtitle),
    tagValue: null,
    title: centredText(title),
  };
}

const noTransactions = {
  title: 'No transactions yet!',
  subtitle: 'Start spending to earn cashback and exciting rewards ',
};
const noRecharges = {
  title: 'No recharge history yet!',
  subtitle: 'Stay connected with your friends and family with a quick recharge',
};

function centredText(text: string): RichTextValue {
  return { type: 'RichTextValue', text, showClipboard: false, style: { textAlign: 'center' } };
}
