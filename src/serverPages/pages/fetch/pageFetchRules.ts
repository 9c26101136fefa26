import type { DataSyncType, DataSyncResponse } from '@/network/wire/dataSync';
import type { PageResponse } from '@/network/wire/page';
import type { RefreshType } from '@/network/wire/pageRoute';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import type { PageCacheEntry } from '../cache/pageCache';
import { isSamePage, type PageAddress } from './PageAddress';

export interface PageFetchSituation {
  refreshType?: RefreshType;
  /** The page is one of those that are always fetched. */
  isNeverCached: boolean;
  reFetched: boolean;
  isOnline: boolean;
  /** A request for the same page is under way. */
  isOnItsWay: boolean;
  /** The copy at hand; none, or one of another page, leaves it out. Times in milliseconds. */
  copy?: { age: number; softTtl: number; hardTtl: number };
}

export interface PageFetchDecision {
  /**
   * "DROP" clears the screen too. "EXPIRE" deletes the copy alone: the page on screen stays until its
   * answer comes. "KEEP" changes nothing.
   */
  copy: 'SHOW' | 'DROP' | 'EXPIRE' | 'KEEP';
  sendsRequest: boolean;
}

/** Whether a page is shown from its copy, fetched, or both. */
export function decidePageFetch(situation: PageFetchSituation): PageFetchDecision {
  const { copy, wantsRequest } = wish(situation);
  const isRefresh = ['HARD_REFRESH', 'SOFT_REFRESH'].includes(situation.refreshType ?? '');
  const isAnswered = situation.isOnItsWay && !isRefresh;
  return { copy, sendsRequest: wantsRequest && situation.isOnline && !isAnswered };
}

function wish({ refreshType, isNeverCached, reFetched, copy }: PageFetchSituation): {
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

/** A page that has come from the server or from the database, and the screen that it is for. */
export interface ArrivalSituation {
  /** The screen still wants this page, and not another one. */
  isWanted: boolean;
  /** The screen shows the same page already, with older content. */
  isReplacing: boolean;
  /** Something that the user has begun on the page in view still runs. */
  isAtWork: boolean;
  /** A newer answer has come already. */
  hasNewer: boolean;
  isNewerOnItsWay: boolean;
  /** A call from the page in view has changed something on the server since this one was asked for. */
  isOutdated: boolean;
}

export type ArrivalDecision = 'TAKE' | 'WAIT' | 'ASK_AGAIN' | 'DROP';

/**
 * What becomes of a page that has come. Drawing it replaces views, and with them a PIN that is being
 * typed or a call that runs.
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
    return arrival.isNewerOnItsWay ? 'DROP' : 'ASK_AGAIN';
  }
  return 'TAKE';
}

/** How long a screen waited for its page, in milliseconds since the start of the last fetch. */
export interface PageFetchMetrics {
  cacheMetric?: { isCached: boolean; cacheFetchTime?: number };
  refetchMetric?: { refetched: true; refetchTime: number };
}

/** What a screen knows of the page that it asked for last. */
export interface PageFetchState {
  address?: PageAddress;
  page?: PageResponse;
  updatedAt?: number;
  /** When the newest answer was asked for, in epoch milliseconds. */
  askedAt?: number;
  /**
   * The page is too old to be shown, but holds what the user has done there. The next answer replaces
   * it in place; a failure takes it away.
   */
  expired?: 'COVERED' | 'IN_USE';
  isCached?: boolean;
  dataSyncResponses?: ReadonlyMap<DataSyncType, DataSyncResponse>;
  metrics: PageFetchMetrics;
  /** The cache has been looked through, or needn't be. */
  isAttempted: boolean;
  /** The last request that went out; later ones have higher numbers. */
  lastRequest?: number;
  /** The request that brought the newest network answer for this page; none before there is one. */
  lastAnswer?: number;
  isOnItsWay: boolean;
  isApiError: boolean;
  /** Why there is no page; stays until there is one, or until something else goes wrong. */
  failure: ErrorScreenType | null;
  /** The screen is to show the failure, and no longer to wait. */
  hasFailed: boolean;
}

/** Each but the first tells of one page, and counts only while the screen still wants that page. */
export type PageFetchEvent = { address: PageAddress } & (
  | { type: 'ASKED' }
  | { type: 'COPY_SHOWN'; copy: PageCacheEntry; cacheFetchTime: number }
  | { type: 'COPY_MISSED' }
  | { type: 'COPY_DROPPED' }
  | { type: 'PAGE_EXPIRED'; staysInUse: boolean }
  | { type: 'ATTEMPTED'; isOnline: boolean }
  | { type: 'REQUESTED'; request: number }
  | {
      type: 'ANSWERED';
      request: number;
      /** None when the answer can't be shown. */
      page?: PageResponse;
      receivedAt: number;
      refetchTime: number;
      dataSyncResponses?: PageFetchState['dataSyncResponses'];
    }
  | { type: 'FAILED'; request: number; failure: ErrorScreenType }
);

export const nothingAsked: PageFetchState = {
  metrics: {},
  isAttempted: false,
  isOnItsWay: false,
  isApiError: false,
  failure: null,
  hasFailed: false,
};

export function pageFetchReducer(state: PageFetchState, event: PageFetchEvent): PageFetchState {
  const { address } = event;
  const isWanted = state.address && isSamePage(state.address, address);
  if (event.type === 'ASKED') {
    return { ...(isWanted ? state : nothingAsked), address };
  }
  return isWanted ? follow(state, event) : state;
}

function follow(
  state: PageFetchState,
  event: Exclude<PageFetchEvent, { type: 'ASKED' }>,
): PageFetchState {
  switch (event.type) {
    case 'COPY_SHOWN': {
      const { copy, cacheFetchTime } = event;
      if (state.updatedAt !== undefined && copy.updatedAt < state.updatedAt) {
        // The network was faster than the database.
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
      return { ...withoutPage(state), hasFailed: false };
    case 'PAGE_EXPIRED':
      return state.page
        ? {
            ...state,
            // A page that is covered stays so when the connection changes.
            expired: event.staysInUse && state.expired !== 'COVERED' ? 'IN_USE' : 'COVERED',
          }
        : state;
    case 'ATTEMPTED':
      return {
        ...state,
        isAttempted: true,
        // A request from before the connection was lost may never be answered.
        isOnItsWay: state.isOnItsWay && event.isOnline,
        // Nor does its failure count: the page is asked for again once there is a connection.
        lastRequest: event.isOnline ? state.lastRequest : undefined,
        failure: event.isOnline || pageInUse(state) ? state.failure : 'NO_INTERNET',
      };
    case 'REQUESTED':
      return {
        ...state,
        lastRequest: event.request,
        isOnItsWay: true,
        isApiError: false,
        hasFailed: false,
      };
    case 'ANSWERED':
      return withAnswer(state, event);
    case 'FAILED': {
      const left = withoutExpired(state);
      return event.request === state.lastRequest
        ? {
            ...left,
            isOnItsWay: false,
            isApiError: true,
            failure: left.page ? null : event.failure,
            hasFailed: true,
          }
        : state;
    }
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
    isOnItsWay: state.isOnItsWay && !isLast,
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
  const left = withoutExpired(next);
  return isLast && !left.page
    ? { ...left, failure: 'SOMETHING_WENT_WRONG', hasFailed: true }
    : next;
}

function withPage(state: PageFetchState, page: PageResponse, updatedAt: number): PageFetchState {
  return { ...state, page, updatedAt, expired: undefined, failure: null };
}

function withoutPage(state: PageFetchState): PageFetchState {
  const nothing = { page: undefined, updatedAt: undefined, expired: undefined };
  return { ...state, ...nothing, isCached: false, lastAnswer: undefined };
}

const withoutExpired = (state: PageFetchState) => (state.expired ? withoutPage(state) : state);

/** The page that the user can see and use. */
export const pageInUse = ({ page, expired }: PageFetchState) =>
  expired === 'COVERED' ? undefined : page;

/** What the screen shows: the page, a loader or an error screen. */
export function loadStateOf(
  state: PageFetchState,
  isOnline: boolean,
): { loading: boolean; error: ErrorScreenType | null } {
  const { isAttempted, failure, hasFailed } = state;
  if (pageInUse(state)) {
    return { loading: false, error: null };
  }
  return isAttempted && !isOnline
    ? { loading: false, error: 'NO_INTERNET' }
    : { loading: !hasFailed, error: failure };
}
