import { entryType, SELF_PAY } from '@/db/columns';
import type { Transaction } from '@/db/tables';
import type { ImageValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { ownEntry } from '@/platform/json';
import { isMatch } from '@/platform/text/isMatch';

/** What the history can be filtered by. */
export const filterTypes = {
  DATE_RANGE: 'dateRange',
  TYPE: 'type',
  STATUS: 'status',
  METHOD: 'method',
} as const;
export type FilterType = (typeof filterTypes)[keyof typeof filterTypes];

// The filters by their labels. Payment methods have the names of the user's accounts.

export const typeFilters = {
  RECEIVED: 'Received',
  SELF_PAY,
  CASHBACK: 'Cashback',
  PAID: 'Paid',
} as const;

export const statusFilters = { SUCCESS: 'Success', PENDING: 'Pending', FAILED: 'Failed' } as const;

export const filterStrings = {
  LAST_MONTH: 'Last 1 month',
  LAST_THREE_MONTHS: 'Last 3 months',
  LAST_SIX_MONTHS: 'Last 6 months',
  LAST_YEAR: 'Last 1 year',
} as const;

/** The months of the date filters: 30 days in milliseconds. */
export const monthSeconds = 2_592_000_000;

const typeByLabel: Readonly<Record<string, FilterType>> = Object.fromEntries([
  ...Object.values(typeFilters).map((label) => [label, filterTypes.TYPE]),
  ...Object.values(statusFilters).map((label) => [label, filterTypes.STATUS]),
  ...Object.values(filterStrings).map((label) => [label, filterTypes.DATE_RANGE]),
]);

/** What a chosen filter, known by its label, belongs to. */
export function getKeyByFilterString(label: string): FilterType {
  return ownEntry(typeByLabel, label) ?? filterTypes.METHOD;
}

export const searchPlaceHolder = 'Search by name or number';
export const searchImageValue: ImageValue = {
  type: 'ImageValue',
  source: staticImage('app/search.png'),
  alternateText: 'search icon',
  height: 20,
  width: 20,
};

/** Those of the rows whose other party has such a name. */
export async function getSearchFilterStringResults<
  Row extends Pick<Transaction, 'entryType' | 'payerName' | 'payeeName'>,
>(query: string, rows: readonly Row[]): Promise<Row[]> {
  return rows.filter((row) => {
    const name = otherPartyOf(row);
    return Boolean(name) && isMatch(query, name);
  });
}

function otherPartyOf({
  entryType: type,
  payerName,
  payeeName,
}: Pick<Transaction, 'entryType' | 'payerName' | 'payeeName'>) {
  switch (type) {
    case entryType.credit:
      return payerName;
    case entryType.debit:
      return payeeName;
    default:
      return undefined;
  }
}
