/*
 * Connects a component to a history search of its own and opens the filter sheet for it. The
 * component renders again whenever the search replaces its view. The sheet receives the functions
 * of the search itself, so filters applied there arrive here as new pills and results.
 */
import { NavigationContext } from '@react-navigation/native';
import { useContext, useState, useSyncExternalStore } from 'react';
import { Keyboard } from 'react-native';
import { PaymentSource } from '@/db/columns';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';
import { watchAccess } from '@/session/session';
import { getFilterFormAction } from './getFilterFormAction';
import { createHistorySearch, reportSearch, type HistorySearchView } from './historySearch';

export interface HistorySearch extends Pick<HistorySearchView, 'text' | 'pills' | 'results'> {
  setText: (text: string) => void;
  removePill: (label: string) => void;
  openFilters: () => void;
  /** Removes text and filters, which shows the whole history again. */
  clear: () => void;
}

/** Searches and filters the stored payments. With the source "BILLS", it only finds recharges. */
export function useHistorySearch(source?: string, dataId?: string): HistorySearch {
  // The search is created with the first render and kept, so a later change of the source has no
  // effect on it.
  const [search] = useState(() => createHistorySearch(source));
  const { text, pills, results } = useSyncExternalStore(
    search.subscribe,
    search.getView,
    search.getView,
  );
  // Unlike useNavigation, reading the context doesn't throw outside a navigator. It gives
  // undefined, which counts as focused below.
  const navigation = useContext(NavigationContext);
  const { handler } = useActionHandler();
  const openAlone = useOneAtATime();

  async function openFilterSheet(): Promise<void> {
    // This has to be called before the form is loaded, as its answer is needed after the wait.
    const mayOpen = watchAccess();
    // The filters are read from the search at this moment, not from the last render.
    const action = await getFilterFormAction(
      search.clearFilters,
      search.applyFilters,
      search.getView().filters,
      source,
      dataId,
    );
    // Loading the form takes time, and the user may have left the page meanwhile. The action is
    // undefined if the form couldn't be created.
    if (action && mayOpen() && navigation?.isFocused() !== false) {
      await handler(action);
    }
  }

  function openFilters(): void {
    if (source === PaymentSource.BILLS) {
      reportSheetOfRecharges();
    }
    Keyboard.dismiss();
    reportSearch('FILTER_ICON_PRESS');
    openAlone(openFilterSheet);
  }

  // These functions belong to the search, so they stay the same from one render to the next.
  const { setText, removePill, clear } = search;
  return { text, pills, results, setText, removePill, openFilters, clear };
}

function reportSheetOfRecharges(): void {
  reportEvent('PAGE_LOAD', `${EVENT_TYPE.RECHARGE_HISTORY_SCREEN_FILTER_BOTTOM_SHEET}_pg_ld`, [
    'ALL',
  ]);
}
