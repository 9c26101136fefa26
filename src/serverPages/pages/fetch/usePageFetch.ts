import { useState, useSyncExternalStore } from 'react';
import type { PageResponse } from '@/network/wire/page';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import { createPageFetch, type OpeningPage, type PageFetcher } from './createPageFetch';
import { addressOf, isSamePage } from './PageAddress';
import {
  loadStateOf,
  pageInUse,
  type PageFetchMetrics,
  type PageFetchState,
} from './pageFetchRules';

export interface PageFetch extends Pick<
  PageFetchState,
  'page' | 'updatedAt' | 'askedAt' | 'isCached' | 'dataSyncResponses' | 'isApiError' | 'isFetching'
> {
  /**
   * Fetches a page, or shows its copy. The other members show the result. If the path, the query or
   * the request context differs from before, this is another page, and the old one is removed.
   */
  fetch: PageFetcher['fetch'];
  /** Pass this to a `PageWorkScope` around the page's views, so that they can report their work. */
  beginWork: PageFetcher['beginWork'];
  /** Different for each page. Use it as the React key of views that hold the state of one page. */
  pageKey: number;
  /**
   * An expired page that is being fetched again or waits for a connection. Keep it mounted but
   * hidden, so that the user's input on it isn't lost.
   */
  coveredPage?: PageResponse;
  /** Whether the screen has to show a loader, because it has no page yet. */
  loading: boolean;
  /** The error screen to show in place of a page. */
  error: ErrorScreenType | null;
  /** When the last `fetch` started, in epoch milliseconds. */
  pageFetchTimeRef: PageFetcher['startTime'];
  pageFetchCompleteTimeRef: { readonly current: PageFetchMetrics };
}

/**
 * Gives a screen its pages, from the cache, the backend or both. With `opening`, the first
 * rendering already has the copy of that page, if memory has one. When `opening` changes to another
 * page, the state starts from the beginning.
 */
export function usePageFetch(opening?: OpeningPage): PageFetch {
  const [current, setCurrent] = useState(() => openPage(FIRST_PAGE_KEY, opening));
  const address = opening && addressOf(opening.url, opening);
  if (address && !(current.address && isSamePage(current.address, address))) {
    setCurrent(openPage(current.pageKey + 1, opening));
  }
  const { fetch, startTime, beginWork, subscribe, getState } = current.fetcher;
  const state = useSyncExternalStore(subscribe, getState);
  const isOnline = useInternetConnectionStatus();
  const page = pageInUse(state);
  const { updatedAt, askedAt, isCached, dataSyncResponses, isApiError, isFetching, metrics } =
    state;
  return {
    ...loadStateOf(state, isOnline),
    fetch,
    beginWork,
    pageKey: current.pageKey,
    page,
    coveredPage: page ? undefined : state.page,
    updatedAt,
    askedAt,
    isCached,
    dataSyncResponses,
    isApiError,
    isFetching,
    pageFetchTimeRef: startTime,
    pageFetchCompleteTimeRef: { current: metrics },
  };
}

/** The `pageKey` of the page that a screen opens with. */
export const FIRST_PAGE_KEY = 0;

function openPage(pageKey: number, opening?: OpeningPage) {
  return {
    pageKey,
    address: opening && addressOf(opening.url, opening),
    fetcher: createPageFetch(opening),
  };
}
