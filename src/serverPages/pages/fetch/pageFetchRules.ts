import type { DataSyncType, DataSyncResponse } from '@/network/wire/dataSync';
import type { PageResponse } from '@/network/wire/page';
import type { RefreshType } from '@/network/wire/pageRoute';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import type { PageCacheEntry } from '../cache/pageCache';
import { isSamePage, type PageAddress } from './PageAddress';

/** Everything that decides whether a page is shown from its copy or fetched. */
export interface PageFetchSituation {
  refreshType?: RefreshType;
  isNeverCached: boolean;
  /** The screen has fetched this page before. */
  reFetched: boolean;
  isOnline: boolean;
  /** A request for the same page is still running. */
  isFetching: boolean;
  /** The cached copy of exactly this page, if there is one. All times are in milliseconds. */
  copy?: { age: number; softTtl: number; hardTtl: number };
}

export interface PageFetchDecision {
  /**
   * "SHOW" shows the copy. "DROP" deletes the copy and removes the page from the screen. "EXPIRE"
   * only deletes the copy, and the page on the screen stays until the answer comes. "KEEP" changes
   * nothing.
   */
  copy: 'SHOW' | 'DROP' | 'EXPIRE' | 'KEEP';
  sendsRequest: boolean;
}

/** Decides whether a page is shown from its copy, fetched, or both. */
export function decidePageFetch(situation: PageFetchSituation): PageFetchDecision {
  const { copy, wantsRequest } = decideFromCopy(situation);
  const isRefresh = ['HARD_REFRESH', 'SOFT_REFRESH'].includes(situation.refreshType ?? '');
  const isRequested = situation.isFetching && !isRefresh;
  return { copy, sendsRequest: wantsRequest && situation.isOnline && !isRequested };
}

/** The decision for an app that is online and isn't fetching this page yet. */
function decideFromCopy({ refreshType, isNeverCached, reFetched, copy }: PageFetchSituation): {
  copy: PageFetchDecision['copy'];
  wantsRequest: boolean;
} {
  if (refreshType === 'HARD_REFRESH') {
    return { copy: 'DROP', wantsRequest: true };
  }
  if (isNeverCached) {
    return { copy: 'KEEP', wantsRequest: !reFetched };
  }
  if (!copy) {
    return { copy: 'KEEP', wantsRequest: true };
  }
  if (refreshType === 'NO_REFRESH') {
    return { copy: 'SHOW', wantsRequest: false };
  }
  if (copy.age > copy.hardTtl) {
    return { copy: 'EXPIRE', wantsRequest: true };
  }
  return { copy: 'SHOW', wantsRequest: refreshType === 'SOFT_REFRESH' || copy.age > copy.softTtl };
}

/** Everything that decides whether an answer or a copy that has arrived is shown. */
export interface ArrivalSituation {
  /** The screen is still open, and hasn't changed to another page. */
  isWanted: boolean;
  /** The screen already shows an older version of the page. */
  isReplacing: boolean;
  /** Something that the user has started on the open page is still running. */
  isAtWork: boolean;
  /** The answer to a newer request has already arrived. */
  hasNewer: boolean;
  /** A newer request for the page is still running. */
  isNewerRequested: boolean;
  /**
   * A call from the open page has changed something on the server since this page was requested.
   */
  isOutdated: boolean;
}

export type ArrivalDecision = 'TAKE' | 'WAIT' | 'ASK_AGAIN' | 'DROP';

/**
 * Decides whether a page that has arrived is shown. This can replace views of the open page, and
 * one of them may be waiting for a PIN or for the answer to a call.
 */
export function decideArrival(arrival: ArrivalSituation): ArrivalDecision {
  const { isWanted, isReplacing, isAtWork, isOutdated } = arrival;
  if (!isWanted) {
    return isOutdated ? 'DROP' : 'TAKE';
  }
  if (arrival.hasNewer) {
    return 'DROP';
  }
  if (!isReplacing) {
    return 'TAKE';
  }
  if (isAtWork) {
    return 'WAIT';
  }
  if (isOutdated) {
    return arrival.isNewerRequested ? 'DROP' : 'ASK_AGAIN';
  }
  return 'TAKE';
}

/**
 * How long a screen has waited for its page. Times are in milliseconds since the last fetch began.
 */
export interface PageFetchMetrics {
  cacheMetric?: { isCached: boolean; cacheFetchTime?: number };
  refetchMetric?: { refetched: true; refetchTime: number };
}

/** The state of the page that a screen has fetched last. */
export interface PageFetchState {
  address?: PageAddress;
  page?: PageResponse;
  updatedAt?: number;
  /** When the newest answer was requested, in epoch milliseconds. */
  askedAt?: number;
  /**
   * Set if the page is too old. It stays mounted, because the user may have typed something there.
   * "COVERED" hides the page, and "IN_USE" leaves it usable. The next answer updates the page in
   * place. If the fetch fails, a covered page stays hidden behind the error screen.
   */
  expired?: 'COVERED' | 'IN_USE';
  isCached?: boolean;
  dataSyncResponses?: ReadonlyMap<DataSyncType, DataSyncResponse>;
  metrics: PageFetchMetrics;
  /** The cache has been searched for the page, or doesn't have to be. */
  isCacheChecked: boolean;
  /** The number of the last request that was sent. Later requests have higher numbers. */
  lastRequest?: number;
  /** The number of the request that the server's newest answer for this page belongs to. */
  lastAnswer?: number;
  isFetching: boolean;
  isApiError: boolean;
  /** Why there is no page. It stays until a page arrives or another failure replaces it. */
  failure: ErrorScreenType | null;
  /** The screen shows the failure and no longer a loader. */
  hasFailed: boolean;
}

/**
 * Events about the page at `address`. "FETCH_STARTED" makes it the page of the screen. All other
 * events are ignored if the screen has changed to another page.
 */
export type PageFetchEvent = { address: PageAddress } & (
  | { type: 'FETCH_STARTED' }
  | { type: 'COPY_SHOWN'; copy: PageCacheEntry; cacheFetchTime: number }
  | { type: 'COPY_MISSED' }
  | { type: 'COPY_DROPPED' }
  | { type: 'PAGE_EXPIRED'; staysInUse: boolean }
  | { type: 'CACHE_CHECKED'; isOnline: boolean }
  | { type: 'REQUEST_SENT'; request: number }
  | {
      type: 'ANSWERED';
      request: number;
      /** Missing if the answer has nothing to show. */
      page?: PageResponse;
      receivedAt: number;
      refetchTime: number;
      dataSyncResponses?: PageFetchState['dataSyncResponses'];
    }
  | { type: 'FAILED'; request: number; failure: ErrorScreenType }
);

export const initialFetchState: PageFetchState = {
  metrics: {},
  isCacheChecked: false,
  isFetching: false,
  isApiError: false,
  failure: null,
  hasFailed: false,
};

export function pageFetchReducer(state: PageFetchState, event: PageFetchEvent): PageFetchState {
  const { address } = event;
  const isWanted = state.address && isSamePage(state.address, address);
  if (event.type === 'FETCH_STARTED') {
    return { ...(isWanted ? state : initialFetchState), address };
  }
  return isWanted ? applyEvent(state, event) : state;
}

function applyEvent(
  state: PageFetchState,
  event: Exclude<PageFetchEvent, { type: 'FETCH_STARTED' }>,
): PageFetchState {
  switch (event.type) {
    case 'COPY_SHOWN': {
      const { copy, cacheFetchTime } = event;
      if (state.updatedAt !== undefined && copy.updatedAt < state.updatedAt) {
        // The server's answer has arrived before this older copy from the database.
        return state;
      }
      return {
        ...withPage(state, copy.data, copy.updatedAt),
        isCached: true,
        metrics: { ...state.metrics, cacheMetric: { isCached: true, cacheFetchTime } },
      };
    }
    case 'COPY_MISSED':
      return { ...state, metrics: { ...state.metrics, cacheMetric: { isCached: false } } };
    case 'COPY_DROPPED':
      return {
        ...state,
        page: undefined,
        updatedAt: undefined,
        expired: undefined,
        isCached: false,
        lastAnswer: undefined,
        hasFailed: false,
      };
    case 'PAGE_EXPIRED':
      return state.page
        ? {
            ...state,
            // A page that is covered must not become usable just because the connection has
            // changed.
            expired: event.staysInUse && state.expired !== 'COVERED' ? 'IN_USE' : 'COVERED',
          }
        : state;
    case 'CACHE_CHECKED':
      return {
        ...state,
        isCacheChecked: true,
        // If the connection is lost, a running request may never be answered, so it doesn't count.
        isFetching: state.isFetching && event.isOnline,
        // Its failure doesn't count either, because the page is fetched again when the app is
        // online.
        lastRequest: event.isOnline ? state.lastRequest : undefined,
        failure: event.isOnline || pageInUse(state) ? state.failure : 'NO_INTERNET',
      };
    case 'REQUEST_SENT':
      return {
        ...state,
        lastRequest: event.request,
        isFetching: true,
        isApiError: false,
        hasFailed: false,
      };
    case 'ANSWERED':
      return withAnswer(state, event);
    case 'FAILED':
      return event.request === state.lastRequest
        ? {
            ...state,
            isFetching: false,
            isApiError: true,
            failure: pageInUse(state) ? null : event.failure,
            hasFailed: true,
          }
        : state;
  }
}

function withAnswer(
  state: PageFetchState,
  answer: Extract<PageFetchEvent, { type: 'ANSWERED' }>,
): PageFetchState {
  const { request, page, receivedAt, refetchTime, dataSyncResponses } = answer;
  const isLast = request === state.lastRequest;
  const next = {
    ...state,
    isFetching: state.isFetching && !isLast,
    dataSyncResponses: dataSyncResponses ?? state.dataSyncResponses,
    metrics: { ...state.metrics, refetchMetric: { refetched: true as const, refetchTime } },
  };
  if (page) {
    return {
      ...withPage(next, page, receivedAt),
      askedAt: receivedAt - refetchTime,
      isCached: false,
      lastAnswer: request,
    };
  }
  return isLast && !pageInUse(next)
    ? { ...next, failure: 'SOMETHING_WENT_WRONG', hasFailed: true }
    : next;
}

function withPage(state: PageFetchState, page: PageResponse, updatedAt: number): PageFetchState {
  return { ...state, page, updatedAt, expired: undefined, failure: null };
}

/** The page, unless it has expired and is hidden from the user. */
export const pageInUse = ({ page, expired }: PageFetchState) =>
  expired === 'COVERED' ? undefined : page;

/** Whether the screen shows a loader or an error. Otherwise it shows the page. */
export function loadStateOf(
  state: PageFetchState,
  isOnline: boolean,
): { loading: boolean; error: ErrorScreenType | null } {
  const { isCacheChecked, failure, hasFailed } = state;
  if (pageInUse(state)) {
    return { loading: false, error: null };
  }
  return isCacheChecked && !isOnline
    ? { loading: false, error: 'NO_INTERNET' }
    : { loading: !hasFailed, error: failure };
}
