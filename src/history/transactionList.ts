import { PaymentSource } from '@/db/columns';
import type { ImageValue, RichTextValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { formatEpochToCustomMonthYear } from '@/platform/time/dates';

/** Stands above the first transaction of its month. */
export interface MonthHeader {
  title: string;
}

interface ListedTransaction {
  id?: string | null;
  epochTimestamp?: number | null;
}

/**
 * A list of transactions with a header for each month, in place of those that it has. Sorted, it
 * begins with the newest; else it keeps its order.
 */
export function formatTxnList<Row extends ListedTransaction>(
  items: readonly (Row | MonthHeader)[],
  isToSort = false,
): (Row | MonthHeader)[] {
  const rows = items.filter(
    (item): item is Row => 'epochTimestamp' in item && !!item.epochTimestamp,
  );
  const ordered = isToSort
    ? rows.filter(({ id }) => id).sort((one, other) => timeOf(other) - timeOf(one))
    : rows;
  const titles = new Set<string>();
  let month = { title: '', start: 0, end: 0 };
  return ordered.flatMap((row) => {
    const time = timeOf(row);
    // Thousands of rows are listed anew whenever some are added.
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

const timeOf = ({ epochTimestamp }: ListedTransaction) => epochTimestamp ?? 0;

/** What the history says while it has nothing to show. */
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

/** The type of a payment that the user has allowed to repeat by itself. */
export const MANDATE = 'MANDATE';

/** Payments of the on-device wallet carry one of these purpose codes. */
export const upiLitePurposeCodes: readonly string[] = ['41', '42', '43', '44', '71', '82'];
export const upiLiteSendMoneyPurposeCode = '44';

/** The badge of money sent from the on-device wallet. */
export const upiLiteSendMoneyImageValue: ImageValue = {
  type: 'ImageValue',
  source: staticImage('upi_lite/upi_lite_logo.png'),
  alternateText: 'Upi Lite',
  containerViewType: 'SQUARE',
  height: 11,
  width: 30,
  resizeMode: 'contain',
  style: {},
};
