import type { PageResponse } from '@/network/wire/page';
import { CustomCrashlyticsLogger } from '@/platform/analytics/analyticsServices';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { fetchPreCacheEnabled } from '@/platform/remoteConfig/getters';
import { currentState, dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import { updateHomePageCache } from './HomepageCacheSlice';
import type { PageRow } from './PageRepository';

/** One cached page. A path has one copy, whatever the query and the request context. */
export interface PageCacheEntry {
  /** When it was received, in epoch milliseconds. */
  updatedAt: number;
  /** The path of the page. */
  url: string;
  /** What was sent with the request that brought the copy. */
  requestContext?: Record<string, unknown>;
  /** The query without its "?"; none when empty. */
  queryParams?: string;
  /** Milliseconds; 0 when the page gave none. */
  hardTtl: number;
  softTtl: number;
  backTtl: number;
  /** Without what a page does once only: data for the stores and, in most cases, nudges. */
  data: PageResponse;
}

/** The copy that can be shown in this very turn. */
export function readPageFromMemory(path: string): PageCacheEntry | undefined {
  return readHomepage(path) ?? PageCacheMap.read(path) ?? undefined;
}

/** For a path that memory doesn't hold. */
export async function readStoredPage(path: string): Promise<PageCacheEntry | undefined> {
  const wasReset = watchForReset();
  const { PageRepository } = await import('./PageRepository');
  const [row] = await PageRepository.readFromDB(path);
  const stored = row && entryOfRow(row);
  return stored && !wasReset() ? PageCacheMap.takeStored(stored) : undefined;
}

function readHomepage(path: string): PageCacheEntry | undefined {
  const held = path === '/homepage' ? currentState()?.homepageCache : undefined;
  return held?.page && held.updatedAt
    ? {
        updatedAt: held.updatedAt,
        url: path,
        hardTtl: held.hardTtl ?? 0,
        softTtl: held.softTtl ?? 0,
        backTtl: held.backTtl ?? 0,
        data: held.page,
      }
    : undefined;
}

/**
 * Keeps a page for the next time. Done once memory holds it; the database follows in the
 * background.
 */
export async function writePage(
  path: string,
  page: PageResponse,
  queryParams?: string,
  requestContext?: Record<string, unknown>,
  keepNudges = false,
): Promise<void> {
  const { pageData } = page;
  const entry: PageCacheEntry = {
    updatedAt: now(),
    url: path,
    requestContext,
    queryParams: queryParams || undefined,
    hardTtl: pageData?.hardTTL ?? 0,
    softTtl: pageData?.pageTTL ?? 0,
    backTtl: pageData?.backTTL ?? 0,
    data: {
      ...page,
      dataSyncResponses: [],
      pageData: keepNudges || !pageData ? pageData : { ...pageData, pageNudges: undefined },
    },
  };
  keep(entry);
}

/** The next visit shows the copy, and also has the page fetched: the server has changed it since. */
export function outdateCopy(path: string): void {
  const copy = readPageFromMemory(path);
  if (copy && copy.softTtl > 0) {
    keep({ ...copy, softTtl: 0 });
  }
}

function keep(entry: PageCacheEntry): void {
  if (entry.url === '/homepage') {
    writeHomePageToStore(entry);
  }
  PageCacheMap.write(entry);
  import('./PageRepository')
    .then(({ PageRepository }) => PageRepository.writePageToDB(entry, entry.url))
    .catch(reportFailedWrite);
}

export function writeHomePageToStore(entry: PageCacheEntry): void {
  const { updatedAt, softTtl, hardTtl, backTtl, data } = entry;
  dispatch(updateHomePageCache({ updatedAt, softTtl, hardTtl, backTtl, page: data }));
}

/** Drops the copy of a path from memory at once and from the database soon. */
export function deletePage(path: string): void {
  PageCacheMap.delete(path);
  unawaited(async () => (await import('./PageRepository')).PageRepository.invalidatePage(path));
}

/** A page that could not be kept: the next start has to fetch it. */
export function reportFailedWrite(): void {
  CustomCrashlyticsLogger.logError(
    'LOCAL_DB_WRITE_FAILED',
    'usePageFetch File',
    'Something went wrong with db write',
  );
}

const pageCacheMap = new Map<string, PageCacheEntry>();

/** The cached pages in memory, by path. */
export const PageCacheMap = {
  pageCacheMap: pageCacheMap as ReadonlyMap<string, PageCacheEntry>,

  read(path: string): PageCacheEntry | null {
    return pageCacheMap.get(path) ?? null;
  },
  write(entry: PageCacheEntry): void {
    pageCacheMap.set(entry.url, entry);
  },
  /** Takes in a stored copy, unless a newer one has come meanwhile. Returns the one that stays. */
  takeStored(stored: PageCacheEntry): PageCacheEntry {
    const held = pageCacheMap.get(stored.url);
    if (held && held.updatedAt >= stored.updatedAt) {
      return held;
    }
    pageCacheMap.set(stored.url, stored);
    return stored;
  },
  delete(path: string): void {
    pageCacheMap.delete(path);
  },
  resetCacheMap(): void {
    pageCacheMap.clear();
  },

  /** Starts to fill the memory with all stored pages, ahead of their use. */
  syncDBWithCache(): Promise<void> {
    if (fetchPreCacheEnabled()) {
      unawaited(takeAllStored);
    }
    return Promise.resolve();
  },
};

async function takeAllStored(): Promise<void> {
  const wasReset = watchForReset();
  const { PageRepository } = await import('./PageRepository');
  const rows = await PageRepository.getAllPagesData();
  if (!wasReset()) {
    rows.flatMap((row) => entryOfRow(row) ?? []).forEach((entry) => PageCacheMap.takeStored(entry));
  }
}

/** A stored page; nothing for a row whose page can't be read. */
function entryOfRow(row: PageRow): PageCacheEntry | undefined {
  const { updatedAt, url, requestContext, queryParams, hardTtl, softTtl, backTtl, data } = row;
  return data
    ? {
        updatedAt,
        url,
        requestContext: requestContext ?? undefined,
        queryParams: queryParams ?? undefined,
        hardTtl: hardTtl ?? 0,
        softTtl: softTtl ?? 0,
        backTtl: backTtl ?? 0,
        data,
      }
    : undefined;
}
