import { prepareDataSyncResponseMap } from '@/db/dataSyncWriters';
import type { Attributes } from '@/native/contracts/outsideServices';
import { Aapi, whenSettled, type Outcome } from '@/network/client/Aapi';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { PageResponse } from '@/network/wire/page';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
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
  nothingAsked,
  pageFetchReducer,
  type PageFetchDecision,
  type PageFetchEvent,
  type PageFetchState,
} from './pageFetchRules';
import { createPageWork, type BeginWork } from './pageWork';

/** What one screen holds of its pages, and the way to ask for them. */
export interface PageFetcher {
  fetch: (pageUri: string, options?: PageFetchOptions) => void;
  /** When the last `fetch` started, in epoch milliseconds. */
  startTime: { current: number | undefined };
  /** For the views of the page: while what they begin runs, no other answer takes its place. */
  beginWork: BeginWork;
  getState: () => PageFetchState;
  subscribe: (listener: () => void) => () => void;
}

/** The page that a screen opens with. */
export interface OpeningPage extends PageFetchOptions {
  url: string;
}

/** An answer or a copy that has come, and may have to wait until it can be shown. */
interface Arrival {
  address: PageAddress;
  options: PageFetchOptions;
  /** The request that has brought it; for a copy, the last one that was answered before. */
  request: number;
  /** None when the request has failed or brought nothing to show. */
  page?: PageResponse;
  isOutdated: () => boolean;
  /** The user who was signed in when it was asked for has logged out. */
  wasReset: () => boolean;
  take: () => void;
}

/** Given the page that the screen opens with, a copy in memory is there from the start. */
export function createPageFetch(opening?: OpeningPage): PageFetcher {
  const startTime: PageFetcher['startTime'] = { current: undefined };
  const listeners = new Set<() => void>();
  let state = nothingAsked;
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
        receive(arrival);
      }
    },
    () => state.address && outdateCopy(state.address.path),
  );

  function report(event: PageFetchEvent): void {
    state = pageFetchReducer(state, event);
    listeners.forEach((listener) => listener());
  }

  function fetch(pageUri: string, options: PageFetchOptions = {}): void {
    startTime.current = now();
    const address = addressOf(pageUri, options);
    if (!address.path) {
      return;
    }
    report({ type: 'ASKED', address });
    if (options.refreshType === 'HARD_REFRESH' && state.page && work.isRunning()) {
      // A hard refresh would take away the view that waits for a PIN or for an answer.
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
      receive({
        address,
        options,
        request: state.lastAnswer ?? 0,
        page: copy.data,
        isOutdated: work.watchForChange(),
        wasReset: watchForReset(),
        take: () => report({ type: 'COPY_SHOWN', address, copy, cacheFetchTime }),
      });
    } else if (mayUseCopy(address, options)) {
      report({ type: 'COPY_MISSED', address });
    }
    if (decision.copy === 'DROP') {
      report({ type: 'COPY_DROPPED', address });
    } else if (decision.copy === 'EXPIRE' || (decision.copy === 'KEEP' && state.expired)) {
      report({ type: 'PAGE_EXPIRED', address, staysInUse: options.staysInUse ?? false });
    }
    if (decision.copy === 'DROP' || decision.copy === 'EXPIRE') {
      deletePage(address.path);
    }
    if (decision.sendsRequest) {
      void send(address, { ...options, reFetched });
    }
    report({ type: 'ATTEMPTED', address, isOnline: isOnline() });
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
      isOnItsWay: state.isOnItsWay,
      copy: copy && isCopyOf(copy, address) ? { ...copy, age: now() - copy.updatedAt } : undefined,
    });
  }

  async function send(address: PageAddress, options: PageFetchOptions): Promise<void> {
    requests += 1;
    const request = requests;
    const wasReset = watchForReset();
    report({ type: 'REQUESTED', address, request });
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
    // The screen may be gone, or want another page, when the answer comes.
    const answer = await whenSettled(dispatch(call), select);
    if (wasReset()) {
      askAgain(address, options);
    } else {
      take(answer, { address, options, request, isOutdated, wasReset });
    }
  }

  /** Requests a page anew whose answer can't be shown, if the screen is still open and wants it. */
  function askAgain(address: PageAddress, options: PageFetchOptions): void {
    if (isWanted(address) && listeners.size > 0) {
      void send(address, options);
    }
  }

  function receive(arrival: Arrival): void {
    const { address, options, request, page } = arrival;
    if (arrival.wasReset()) {
      askAgain(address, options);
      return;
    }
    const decision = decideArrival({
      isWanted: isWanted(address) && listeners.size > 0,
      isReplacing: isReplacing(page),
      isAtWork: work.isRunning(),
      hasNewer: request < Math.max(state.lastAnswer ?? 0, waiting?.request ?? 0),
      isNewerOnItsWay: state.isOnItsWay && request < (state.lastRequest ?? 0),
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

  /**
   * Whether the arrival would change what is drawn. A failure does so only if the open page has
   * expired, and a copy only if it isn't the one that is open already.
   */
  function isReplacing(page?: PageResponse): boolean {
    return page
      ? state.page !== undefined && state.page.slots !== page.slots
      : state.expired !== undefined;
  }

  function take(
    { data, error }: Outcome<ResponseEnvelope<PageResponse>>,
    asked: Omit<Arrival, 'page' | 'take'>,
  ): void {
    const { address, request } = asked;
    if (!data) {
      const failure = error?.name === 'AbortError' ? 'LOW_CONNECTIVITY' : 'SOMETHING_WENT_WRONG';
      receive({
        ...asked,
        take: () => report({ type: 'FAILED', address, request, failure }),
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
      receive({ ...asked, take: () => report(answer) });
      reportPageFetch(EVENT_TYPE.PAGE_DATA_EMPTY_SLOTS, {
        pageUrl: address.pageUri,
        isUpiSessionActive: data.SESSION?.isUPISessionActive,
        isLoggedIn: data.SESSION?.isLoggedIn,
      });
      return;
    }
    receive({
      ...asked,
      page,
      take: () => {
        report({ ...answer, page });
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
      report({ type: 'ASKED', address });
      report({ type: 'COPY_SHOWN', address, copy, cacheFetchTime: 0 });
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

/** With a query such a page is looked for like any other; its answers are not kept either way. */
const isNeverCached = ({ pageUri }: PageAddress) => NO_CACHE_PAGE_URLS.includes(pageUri);

const mayUseCopy = (address: PageAddress, { refreshType }: PageFetchOptions) =>
  refreshType !== 'HARD_REFRESH' && !isNeverCached(address);

function copyInMemory(address: PageAddress, options: PageFetchOptions): PageCacheEntry | undefined {
  return mayUseCopy(address, options) ? readPageFromMemory(address.path) : undefined;
}

/** Their copies would be wrong a moment later, so they are neither kept nor shown from a copy. */
export const NO_CACHE_PAGE_URLS: readonly string[] = [
  '/txn/history',
  '/kv_rewards/cashback',
  '/upi/onboard/sim_binding_verifying',
  '/bills/mobile_recharge/plan/v1',
];

/** Whether the page can be shown, and kept for the next time. */
export const isUsablePage = (path: string, { slots }: PageResponse): boolean =>
  listOf(slots).length > 0 || EMPTY_PAGE_ALLOWED_URLS.includes(path);

/** Pages that are complete without slots. */
export const EMPTY_PAGE_ALLOWED_URLS: readonly string[] = ['/txn/amt/v3'];

function reportPageFetch(eventName: string, params: Attributes): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.PAGE_FETCH, eventName, params },
    ['Vurorov', 'Relic'],
  );
}
