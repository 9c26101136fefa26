import { useState, useSyncExternalStore } from 'react';

import { createPageFetch, type OpeningPage, type PageFetcher } from './createPageFetch';
import { outcomeOf, type PageFetchMetrics, type PageFetchState } from './pageFetchReducer';

import { useInternetConnectionStatus } from '@/platform/connectivity/useInternetConnectionStatus';

import type { ErrorScreenType } from '@/actions/errorScreens/ErrorScreenType';

export interface PageFetch extends Pick<
  PageFetchState,
  'page' | 'updatedAt' | 'isCached' | 'dataSyncResponses' | 'isApiError' | 'isOnItsWay'
> {
  /**
   * Asks for a page. The outcome is seen in the other members. Another path, query or request
   * context than before is another page: the old one leaves the screen.
   */
  fetch: PageFetcher['fetch'];
  /** The screen has no page yet. */
  loading: boolean;
  /** To be shown in place of a page. */
  error: ErrorScreenType | null;
  /** When the last `fetch` started, in epoch milliseconds. */
  pageFetchTimeRef: PageFetcher['startTime'];
  pageFetchCompleteTimeRef: { readonly current: PageFetchMetrics };
}

/**
 * How a screen gets its pages: from a copy, from the backend or from both. Given the page that the
 * screen opens with, a copy in memory is there in the first drawing, before anything is fetched.
 */
export function usePageFetch(opening?: OpeningPage): PageFetch {
  const [{ fetch, startTime, subscribe, getState }] = useState(() => createPageFetch(opening));
  const state = useSyncExternalStore(subscribe, getState);
  const isOnline = useInternetConnectionStatus();
  const { page, updatedAt, isCached, dataSyncResponses, isApiError, isOnItsWay, metrics } = state;
  return {
    ...outcomeOf(state, isOnline),
    fetch,
    page,
    updatedAt,
    isCached,
    dataSyncResponses,
    isApiError,
    isOnItsWay,
    pageFetchTimeRef: startTime,
    pageFetchCompleteTimeRef: { current: metrics },
  };
}
