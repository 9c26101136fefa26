import { PaymentSource } from '@/db/columns';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import { errorText } from '@/platform/json';
import type { FilterFormData } from '@/serverPages/forms/filter/filterRules';
import { filterLabels, filterQueryOf, withoutFilter, type FilterQuery } from '../ledgerFilters';
import type { FoundPayments } from '../list/ledgerRules';
import { createStoredPayments, type StoredPayments } from '../list/storedPayments';
import { searchCondition } from './searchConditions';

export interface HistorySearchView {
  text: string;
  /** The chosen filters, as their form gives them. */
  filters: FilterFormData;
  /** Their labels. */
  pills: readonly string[];
  /**
   * What text and filters have found; none while there are neither. Until the answer to new ones is
   * there, what stood before stays.
   */
  results?: HistoryResults;
}

export interface HistoryResults
  extends FoundPayments, Pick<StoredPayments, 'readOn' | 'put' | 'follow'> {
  /** Another one for each search: its rows begin at the top. */
  id: number;
  /** The payments hold no match. */
  isEmpty: boolean;
}

const PAGE_SIZE = 60;
const nothing: HistorySearchView = { text: '', filters: {}, pills: [] };

/** What the user looks for in the stored payments; in recharges alone with the source "BILLS". */
export function createHistorySearch(source?: string) {
  const listeners = new Set<() => void>();
  let view = nothing;
  let searches = 0;
  /** Reads what the present text and filters find. */
  let latest: StoredPayments | undefined;
  /** The last one that has answered. */
  let shown: StoredPayments | undefined;

  function change(changes: Partial<HistorySearchView>): void {
    view = { ...view, ...changes };
    listeners.forEach((listener) => listener());
  }

  function lookFor({ text = view.text, filters = view.filters }): void {
    const pills = filterLabels(filters);
    if (text === '' && pills.length === 0) {
      latest = undefined;
      shown = undefined;
      change({ ...nothing, results: undefined });
      return;
    }
    change({ text, filters, pills });
    const query = pills.length > 0 ? filterQueryOf(filters, now()) : undefined;
    show(storedPayments(view, query), query?.dateRange);
  }

  function storedPayments({ text, pills }: HistorySearchView, query?: FilterQuery): StoredPayments {
    return createStoredPayments({
      condition: searchCondition(text, query, source),
      pageSize: PAGE_SIZE,
      onFailure: (error) => {
        const msg = errorText(error);
        if (text === '') {
          const filterQuery = JSON.stringify(query);
          reportSearch('FILTER_QUERY_FAILED', { msg, filteredTiles: pills, filterQuery });
        } else {
          reportSearch('FAILED_TO_HANDLE_SEARCH', { msg, searchValue: text });
        }
      },
    });
  }

  function show(payments: StoredPayments, since?: number): void {
    searches += 1;
    const { readOn, put, follow } = payments;
    const search = { id: searches, since, readOn, put, follow };
    latest = payments;
    payments.subscribe(() => {
      const found = payments.getView();
      const isEmpty = found.rows.length === 0;
      if (payments === latest && !(isEmpty && found.hasMoreStored)) {
        shown = payments;
      }
      if (payments === shown) {
        change({ results: { ...search, ...found, isEmpty } });
      }
    });
    payments.readOn();
  }

  function applyFilters(filters: FilterFormData): void {
    lookFor({ filters });
    const cv = view.pills;
    if (source === PaymentSource.BILLS) {
      reportSearch('RECHARGE_HISTORY_FILTER_APPLY_CLICKED', { cv }, 'ACTION_CLICKED');
    } else {
      reportSearch('FILTER_APPLY', { cv });
    }
  }

  function clearFilters(): void {
    lookFor({ filters: {} });
    reportSearch('FILTER_CLEAR');
  }

  function removePill(label: string): void {
    reportSearch('FILTER_REMOVE', { cv: label });
    lookFor({ filters: withoutFilter(view.filters, label) });
  }

  return {
    getView: () => view,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    setText: (text: string) => lookFor({ text }),
    applyFilters,
    clearFilters,
    removePill,
    /** Back to the whole history. */
    clear: () => lookFor(nothing),
  };
}

export function reportSearch(
  eventName: keyof typeof EVENT_TYPE,
  params?: Record<string, unknown>,
  eventType: keyof typeof CLIENT_EVENT_TYPE = 'LEDGER_SEARCH_FILTER_DEBUGGING',
): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE[eventType], eventName: EVENT_TYPE[eventName], params },
    ['Vurorov', 'Relic'],
  );
}
