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
  'page' | 'updatedAt' | 'askedAt' | 'isCached' | 'dataSyncResponses' | 'isApiError' | 'isOnItsWay'
> {
  /**
   * Asks for a page. The outcome is seen in the other members. Another path, query or request
   * context than before is another page: the old one leaves the screen.
   */
  fetch: PageFetcher['fetch'];
  /** To be handed to the page's views by a `PageWorkScope`. */
  beginWork: PageFetcher['beginWork'];
  /** Another number for each page: what keeps the state of one page is keyed by it. */
  pageKey: number;
  /**
   * The page that the user comes back to, while it is fetched anew or there is no connection. It may
   * not be shown, but stays drawn out of sight: it holds what the user has typed or chosen there.
   */
  coveredPage?: PageResponse;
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
 * screen is for, a copy in memory is there in the first drawing, before anything is fetched. With
 * another page the screen begins anew.
 */
export function usePageFetch(opening?: OpeningPage): PageFetch {
  const [current, setCurrent] = useState(() => openPage(FIRST_PAGE, opening));
  const address = opening && addressOf(opening.url, opening);
  if (address && !(current.address && isSamePage(current.address, address))) {
    setCurrent(openPage(current.pageKey + 1, opening));
  }
  const { fetch, startTime, beginWork, subscribe, getState } = current.fetcher;
  const state = useSyncExternalStore(subscribe, getState);
  const isOnline = useInternetConnectionStatus();
  const page = pageInUse(state);
  const { updatedAt, askedAt, isCached, dataSyncResponses, isApiError, isOnItsWay, metrics } =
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
    isOnItsWay,
    pageFetchTimeRef: startTime,
    pageFetchCompleteTimeRef: { current: metrics },
  };
}

/** The `pageKey` of the page that a screen opens with. */
export const FIRST_PAGE = 0;

function openPage(pageKey: number, opening?: OpeningPage) {
  return {
    pageKey,
    address: opening && addressOf(opening.url, opening),
    fetcher: createPageFetch(opening),
  };
}
