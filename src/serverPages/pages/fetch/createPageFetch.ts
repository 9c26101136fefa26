import { prepareDataSyncResponseMap } from '@/db/dataSyncWriters';
import type { Attributes } from '@/native/contracts/outsideServices';
import { Aapi, whenSettled, type Outcome } from '@/network/client/Aapi';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { PageResponse } from '@/network/wire/page';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import { listOf } from '@/platform/json';
import { currentState, dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import {
  deletePage,
  outdateCopy,
  readPageFromMemory,
  readStoredPage,
  reportFailedWrite,
  writePage,
  type PageCacheEntry,
} from '../cache/pageCache';
import {
  addressOf,
  isCopyOf,
  isSamePage,
  type PageAddress,
  type PageFetchOptions,
} from './PageAddress';
import { dataSyncRequestsOf, storePageData } from './pageDataSync';
import {
  decideArrival,
  decidePageFetch,
  initialFetchState,
  pageFetchReducer,
  type PageFetchDecision,
  type PageFetchEvent,
  type PageFetchState,
} from './pageFetchRules';
import { createPageWork, type BeginWork } from './pageWork';

/** Fetches the pages of one screen, and holds the state of the current one. */
export interface PageFetcher {
  fetch: (pageUri: string, options?: PageFetchOptions) => void;
  /** When the last `fetch` started, in epoch milliseconds. */
  startTime: { current: number | undefined };
  /** The views of the page report their work here. While any work runs, the page isn't replaced. */
  beginWork: BeginWork;
  getState: () => PageFetchState;
  subscribe: (listener: () => void) => () => void;
}

/** The address and options of the page that a screen opens with. */
export interface OpeningPage extends PageFetchOptions {
  url: string;
}

/** An answer or a copy that has arrived. It may have to wait until it can be shown. */
interface Arrival {
  address: PageAddress;
  options: PageFetchOptions;
  /** The number of its request. A copy has the number of the last request that was answered. */
  request: number;
  /** Missing if the request has failed or the answer has nothing to show. */
  page?: PageResponse;
  /** Whether a call from the open page has changed something on the server since the request. */
  isOutdated: () => boolean;
  /** Whether the user has signed out since the request. */
  wasReset: () => boolean;
  /** Puts the result into the state of the screen. */
  take: () => void;
}

/**
 * Creates the state of one screen. If memory has a copy of the `opening` page that isn't too old,
 * the state contains that copy from the start.
 */
export function createPageFetch(opening?: OpeningPage): PageFetcher {
  const startTime: PageFetcher['startTime'] = { current: undefined };
  const listeners = new Set<() => void>();
  let state = initialFetchState;
  let requests = 0;
  let waiting: Arrival | undefined;
  let postponedRefresh: (() => void) | undefined;
  const work = createPageWork(
    () => {
      const [arrival, refresh] = [waiting, postponedRefresh];
      waiting = undefined;
      postponedRefresh = undefined;
      if (refresh) {
        refresh();
      } else if (arrival) {
        handleArrival(arrival);
      }
    },
    () => state.address && outdateCopy(state.address.path),
  );

  function update(event: PageFetchEvent): void {
    state = pageFetchReducer(state, event);
    listeners.forEach((listener) => listener());
  }

  function fetch(pageUri: string, options: PageFetchOptions = {}): void {
    startTime.current = now();
    const address = addressOf(pageUri, options);
    if (!address.path) {
      return;
    }
    update({ type: 'FETCH_STARTED', address });
    if (options.refreshType === 'HARD_REFRESH' && state.page && work.isRunning()) {
      // A hard refresh would remove the view that waits for a PIN or for an answer, so it has to
      // wait.
      deletePage(address.path);
      postponedRefresh = () => {
        if (isWanted(address) && listeners.size > 0) {
          proceed(address, options);
        }
      };
      return;
    }
    const copy = copyInMemory(address, options);
    if (copy || !mayUseCopy(address, options)) {
      proceed(address, options, copy);
    } else {
      void lookInDatabase(address, options);
    }
  }

  async function lookInDatabase(address: PageAddress, options: PageFetchOptions): Promise<void> {
    const copy = await readStoredPage(address.path).catch(() => {
      reportPageFetch(EVENT_TYPE.DB_FETCH_FAILED, {
        msg: `DB Fetch failed for ${address.pageUri}`,
      });
      return undefined;
    });
    if (isWanted(address)) {
      proceed(address, options, copy);
    }
  }

  function proceed(address: PageAddress, options: PageFetchOptions, copy?: PageCacheEntry): void {
    const reFetched = options.reFetched ?? state.lastAnswer !== undefined;
    const decision = decide(address, { ...options, reFetched }, copy);
    if (decision.copy === 'SHOW' && copy) {
      const cacheFetchTime = sinceStart();
      handleArrival({
        address,
        options,
        request: state.lastAnswer ?? 0,
        page: copy.data,
        isOutdated: work.watchForChange(),
        wasReset: watchForReset(),
        take: () => update({ type: 'COPY_SHOWN', address, copy, cacheFetchTime }),
      });
    } else if (mayUseCopy(address, options)) {
      update({ type: 'COPY_MISSED', address });
    }
    if (decision.copy === 'DROP') {
      update({ type: 'COPY_DROPPED', address });
    } else if (decision.copy === 'EXPIRE' || (decision.copy === 'KEEP' && state.expired)) {
      update({ type: 'PAGE_EXPIRED', address, staysInUse: options.staysInUse ?? false });
    }
    if (decision.copy === 'DROP' || decision.copy === 'EXPIRE') {
      deletePage(address.path);
    }
    if (decision.sendsRequest) {
      void send(address, { ...options, reFetched });
    }
    update({ type: 'CACHE_CHECKED', address, isOnline: isOnline() });
  }

  function decide(
    address: PageAddress,
    { refreshType, reFetched = false }: PageFetchOptions,
    copy: PageCacheEntry | undefined,
  ): PageFetchDecision {
    return decidePageFetch({
      refreshType,
      isNeverCached: isNeverCached(address),
      reFetched,
      isOnline: isOnline(),
      isFetching: state.isFetching,
      copy: copy && isCopyOf(copy, address) ? { ...copy, age: now() - copy.updatedAt } : undefined,
    });
  }

  async function send(address: PageAddress, options: PageFetchOptions): Promise<void> {
    requests += 1;
    const request = requests;
    const wasReset = watchForReset();
    update({ type: 'REQUEST_SENT', address, request });
    const dataSyncRequests = await dataSyncRequestsOf(address, options.dataSyncRequests);
    const isOutdated = work.watchForChange();
    const { initiate, select } = Aapi.endpoints.fetchPage;
    const call = initiate({
      payload: {
        pageUri: address.pageUri,
        requestContext: address.requestContext,
        reFetched: options.reFetched,
        ...(dataSyncRequests.length > 0 && { dataSyncRequests }),
      },
      clientRefetchPage: true,
      exponentialBackoffFactor: options.exponentialBackoffFactor ?? 0,
      noTimeout: options.noTimeout,
      ignoreMiddlewareRouting: options.ignoreMiddlewareRouting,
    });
    // When the answer comes, the screen may have closed or changed to another page.
    const answer = await whenSettled(dispatch(call), select);
    if (wasReset()) {
      askAgain(address, options);
    } else {
      handleAnswer(answer, { address, options, request, isOutdated, wasReset });
    }
  }

  /**
   * Requests the page again because its answer can't be shown. Does nothing if the screen has
   * closed or changed to another page.
   */
  function askAgain(address: PageAddress, options: PageFetchOptions): void {
    if (isWanted(address) && listeners.size > 0) {
      void send(address, options);
    }
  }

  function handleArrival(arrival: Arrival): void {
    const { address, options, request, page } = arrival;
    if (arrival.wasReset()) {
      askAgain(address, options);
      return;
    }
    const decision = decideArrival({
      isWanted: isWanted(address) && listeners.size > 0,
      // A failure replaces nothing, and neither does a copy that is open already.
      isReplacing:
        page !== undefined && state.page !== undefined && state.page.slots !== page.slots,
      isAtWork: work.isRunning(),
      hasNewer: request < Math.max(state.lastAnswer ?? 0, waiting?.request ?? 0),
      isNewerRequested: state.isFetching && request < (state.lastRequest ?? 0),
      isOutdated: page !== undefined && arrival.isOutdated(),
    });
    if (decision === 'TAKE') {
      arrival.take();
    } else if (decision === 'WAIT') {
      waiting = arrival;
    } else if (decision === 'ASK_AGAIN') {
      askAgain(address, options);
    }
  }

  function handleAnswer(
    { data, error }: Outcome<ResponseEnvelope<PageResponse>>,
    requested: Omit<Arrival, 'page' | 'take'>,
  ): void {
    const { address, request } = requested;
    if (!data) {
      const failure = error?.name === 'AbortError' ? 'LOW_CONNECTIVITY' : 'SOMETHING_WENT_WRONG';
      handleArrival({
        ...requested,
        take: () => update({ type: 'FAILED', address, request, failure }),
      });
      return;
    }
    if (isWanted(address) && request < (state.lastAnswer ?? 0)) {
      return;
    }
    const page = data.RESPONSE ?? {};
    const isUsable = isUsablePage(address.path, page);
    const dataSyncResponses = dataSyncResponsesIn(page);
    if (dataSyncResponses) {
      storePageData(dataSyncResponses);
    }
    const answer = {
      type: 'ANSWERED' as const,
      address,
      request,
      receivedAt: now(),
      refetchTime: sinceStart(),
      dataSyncResponses: dataSyncResponses && prepareDataSyncResponseMap(dataSyncResponses),
    };
    if (!isUsable) {
      handleArrival({ ...requested, take: () => update(answer) });
      reportPageFetch(EVENT_TYPE.PAGE_DATA_EMPTY_SLOTS, {
        pageUrl: address.pageUri,
        isUpiSessionActive: data.SESSION?.isUPISessionActive,
        isLoggedIn: data.SESSION?.isLoggedIn,
      });
      return;
    }
    handleArrival({
      ...requested,
      page,
      take: () => {
        update({ ...answer, page });
        if (!NO_CACHE_PAGE_URLS.includes(address.path)) {
          const { path, query, requestContext } = address;
          writePage(path, page, query, requestContext).catch(reportFailedWrite);
        }
      },
    });
  }

  const isWanted = (address: PageAddress) =>
    state.address !== undefined && isSamePage(state.address, address);
  const sinceStart = () => now() - (startTime.current ?? now());

  if (opening) {
    const address = addressOf(opening.url, opening);
    const copy = copyInMemory(address, opening);
    if (copy && decide(address, opening, copy).copy === 'SHOW') {
      update({ type: 'FETCH_STARTED', address });
      update({ type: 'COPY_SHOWN', address, copy, cacheFetchTime: 0 });
    }
  }

  return {
    fetch,
    startTime,
    beginWork: work.begin,
    getState: () => state,
    subscribe: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}

const isOnline = () => currentState()?.Device.activeInternetConnection ?? true;

/**
 * Whether copies of the page are never used. If the address has a query, the cache is searched as
 * for any other page, although the answers aren't stored either.
 */
const isNeverCached = ({ pageUri }: PageAddress) => NO_CACHE_PAGE_URLS.includes(pageUri);

const mayUseCopy = (address: PageAddress, { refreshType }: PageFetchOptions) =>
  refreshType !== 'HARD_REFRESH' && !isNeverCached(address);

function copyInMemory(address: PageAddress, options: PageFetchOptions): PageCacheEntry | undefined {
  return mayUseCopy(address, options) ? readPageFromMemory(address.path) : undefined;
}

/** The pages that are never cached, because their content changes all the time. */
export const NO_CACHE_PAGE_URLS: readonly string[] = [
  '/txn/history',
  '/kv_rewards/cashback',
  '/upi/onboard/sim_binding_verifying',
  '/bills/mobile_recharge/plan/v1',
];

/** Whether the page has anything to show. Other answers are neither shown nor cached. */
export const isUsablePage = (path: string, { slots }: PageResponse): boolean =>
  listOf(slots).length > 0 || EMPTY_PAGE_ALLOWED_URLS.includes(path);

/** The pages that may have no slots. */
export const EMPTY_PAGE_ALLOWED_URLS: readonly string[] = ['/txn/amt/v3'];

function reportPageFetch(eventName: string, params: Attributes): void {
  reportEvent('PAGE_FETCH', eventName, ['Vurorov', 'Relic'], params);
}
