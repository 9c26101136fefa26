import { entryType, SELF_PAY } from '@/db/columns';
import { ownEntry } from '@/platform/json';
import { optionsIn, type FilterFormData } from '@/serverPages/forms/filter/filterRules';

/** The names of the fields in the history's filter form. */
export const filterTypes = {
  DATE_RANGE: 'dateRange',
  TYPE: 'type',
  STATUS: 'status',
  METHOD: 'method',
} as const;

// The labels of the filters. The labels of payment methods are the names of the user's accounts.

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

/** The length of a month in the date filters: 30 days, in milliseconds despite the name. */
export const monthSeconds = 2_592_000_000;

/** Separates the bank's name from the digits in the label of a credit card. */
export const CARD_MARKER = 'CC';

/** The conditions that the filters set. A payment has to meet all that are given. */
export interface FilterQuery {
  status?: readonly string[];
  entryType?: entryType;
  /** Only transfers between the user's own accounts. */
  isSelfPay?: boolean;
  /** Only payments with a cashback. */
  rewards?: boolean;
  bankAndMaskNumberArray?: readonly BankAndMaskNumber[];
  /** The earliest time, in epoch milliseconds. */
  dateRange?: number;
}

export interface BankAndMaskNumber {
  bankName: string;
  maskAccountNumber: string;
}

/** Returns the labels of all chosen options. */
export function filterLabels(chosen: FilterFormData = {}): string[] {
  return Object.values(chosen).flatMap(labelsOf);
}

const labelsOf = (value: FilterFormData[string]) =>
  optionsIn(value).flatMap(({ title }) => title ?? []);

/** Returns the choices without the option that has this label. */
export function withoutFilter(chosen: FilterFormData, label: string): FilterFormData {
  const left = Object.entries(chosen).map(([name, value]) => {
    const options = optionsIn(value).filter(({ title }) => title !== label);
    return [name, Array.isArray(value) ? options : options[0]] as const;
  });
  return Object.fromEntries(left.filter(([, value]) => optionsIn(value).length > 0));
}

/** Converts the chosen options into a query. Date filters count back from the given time. */
export function filterQueryOf(chosen: FilterFormData, time: number): FilterQuery {
  const labelsIn = (name: string) => labelsOf(chosen[name]);
  const [type] = labelsIn(filterTypes.TYPE);
  const [period] = labelsIn(filterTypes.DATE_RANGE);
  return {
    bankAndMaskNumberArray: labelsIn(filterTypes.METHOD).map(accountOf),
    status: labelsIn(filterTypes.STATUS).map((label) => label.toUpperCase()),
    ...(type && (ownEntry(typeQueries, type) ?? { isSelfPay: true })),
    ...(period && { dateRange: time - monthSeconds * (ownEntry(months, period) ?? 12) }),
  };
}

const typeQueries: Readonly<Record<string, FilterQuery>> = {
  [typeFilters.PAID]: { entryType: entryType.debit },
  [typeFilters.RECEIVED]: { entryType: entryType.credit },
  [typeFilters.CASHBACK]: { rewards: true },
};

const months: Readonly<Record<string, number>> = {
  [filterStrings.LAST_MONTH]: 1,
  [filterStrings.LAST_THREE_MONTHS]: 3,
  [filterStrings.LAST_SIX_MONTHS]: 6,
};

/** Reads the account from a label such as "HDFC Bank CC 1234". */
function accountOf(label: string): BankAndMaskNumber {
  const words = label.split(' ');
  const isCard = words.at(-2) === CARD_MARKER;
  return {
    bankName: words.slice(0, isCard ? -2 : -1).join(' '),
    maskAccountNumber: words.at(-1) ?? '',
  };
}
