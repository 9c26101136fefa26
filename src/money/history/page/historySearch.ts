import { PaymentSource } from '@/db/columns';
import { reportEvent } from '@/platform/analytics/EventManager';
import { type CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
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
  /** The labels of the chosen filters. */
  pills: readonly string[];
  /**
   * The payments that match the text and the filters. Undefined without text and filters. After a
   * change, the previous results stay until the new ones have been read.
   */
  results?: HistoryResults;
}

export interface HistoryResults
  extends FoundPayments, Pick<StoredPayments, 'readMore' | 'put' | 'follow'> {
  /** Each search has a new id, which makes the list start at the top again. */
  id: number;
  /** No stored payment matches. */
  isEmpty: boolean;
}

const PAGE_SIZE = 60;
const noSearch: HistorySearchView = { text: '', filters: {}, pills: [] };

/** Searches and filters the stored payments. With the source "BILLS", it only finds recharges. */
export function createHistorySearch(source?: string) {
  const listeners = new Set<() => void>();
  let view = noSearch;
  let searchCount = 0;
  /** The payments that match the current text and filters. */
  let latest: StoredPayments | undefined;
  /** The payments whose results are shown. They are outdated until `latest` has been read. */
  let shown: StoredPayments | undefined;

  function change(changes: Partial<HistorySearchView>): void {
    view = { ...view, ...changes };
    listeners.forEach((listener) => listener());
  }

  function updateSearch({ text = view.text, filters = view.filters }): void {
    const pills = filterLabels(filters);
    if (text === '' && pills.length === 0) {
      latest = undefined;
      shown = undefined;
      change({ ...noSearch, results: undefined });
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
    searchCount += 1;
    const { readMore, put, follow } = payments;
    const search = { id: searchCount, since, readMore, put, follow };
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
    payments.readMore();
  }

  function applyFilters(filters: FilterFormData): void {
    updateSearch({ filters });
    const cv = view.pills;
    if (source === PaymentSource.BILLS) {
      reportSearch('RECHARGE_HISTORY_FILTER_APPLY_CLICKED', { cv }, 'ACTION_CLICKED');
    } else {
      reportSearch('FILTER_APPLY', { cv });
    }
  }

  function clearFilters(): void {
    updateSearch({ filters: {} });
    reportSearch('FILTER_CLEAR');
  }

  function removePill(label: string): void {
    reportSearch('FILTER_REMOVE', { cv: label });
    updateSearch({ filters: withoutFilter(view.filters, label) });
  }

  return {
    getView: () => view,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    setText: (text: string) => updateSearch({ text }),
    applyFilters,
    clearFilters,
    removePill,
    /** Removes text and filters, which shows the whole history again. */
    clear: () => updateSearch(noSearch),
  };
}

export function reportSearch(
  eventName: keyof typeof EVENT_TYPE,
  params?: Record<string, unknown>,
  eventType: CLIENT_EVENT_TYPE = 'LEDGER_SEARCH_FILTER_DEBUGGING',
): void {
  reportEvent(eventType, EVENT_TYPE[eventName], ['Vurorov', 'Relic'], params);
}
