import type { PageResponse } from '@/network/wire/page';
import { CustomCrashlyticsLogger } from '@/platform/analytics/analyticsServices';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { fetchPreCacheEnabled } from '@/platform/remoteConfig/getters';
import { currentState, dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import { updateHomePageCache } from './HomepageCacheSlice';
import type { PageRow } from './PageRepository';

/**
 * One cached page. There is only one copy for each path, even if its pages differ in their query or
 * request context.
 */
export interface PageCacheEntry {
  /** When the app received the page, in epoch milliseconds. */
  updatedAt: number;
  /** The path of the page. */
  url: string;
  /** The context that was sent with the request for this page. */
  requestContext?: Record<string, unknown>;
  /** The query without its "?", or `undefined` if it is empty. */
  queryParams?: string;
  /** The lifetimes in milliseconds. A lifetime that the page doesn't have is 0. */
  hardTtl: number;
  softTtl: number;
  backTtl: number;
  /**
   * The page without the parts that must take effect only once: the data for the app's stores and,
   * in most cases, the nudges.
   */
  data: PageResponse;
}

/** Finds the copy of a path in memory, so that it can be shown without waiting for the database. */
export function readPageFromMemory(path: string): PageCacheEntry | undefined {
  return readHomepage(path) ?? PageCacheMap.read(path) ?? undefined;
}

/** Reads the copy of a path from the database, and keeps it in memory. */
export async function readStoredPage(path: string): Promise<PageCacheEntry | undefined> {
  const wasReset = watchForReset();
  const { PageRepository } = await import('./PageRepository');
  const [row] = await PageRepository.readFromDB(path);
  const stored = row && entryFromRow(row);
  return stored && !wasReset() ? PageCacheMap.addStored(stored) : undefined;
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
 * Keeps a copy of a page. The copy is in memory when this resolves, and is written to the database
 * in the background.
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
  saveCopy(entry);
}

/**
 * Makes the next visit fetch the page while it shows the copy. This is for pages that have changed
 * on the server.
 */
export function outdateCopy(path: string): void {
  const copy = readPageFromMemory(path);
  if (copy && copy.softTtl > 0) {
    saveCopy({ ...copy, softTtl: 0 });
  }
}

function saveCopy(entry: PageCacheEntry): void {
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

/** Deletes the copy of a path from memory at once, and from the database in the background. */
export function deletePage(path: string): void {
  PageCacheMap.delete(path);
  unawaited(async () => (await import('./PageRepository')).PageRepository.invalidatePage(path));
}

/** Reports that a copy could not be stored. The next start has to fetch that page again. */
export function reportFailedWrite(): void {
  CustomCrashlyticsLogger.logError(
    'LOCAL_DB_WRITE_FAILED',
    'usePageFetch File',
    'Something went wrong with db write',
  );
}

const pageCacheMap = new Map<string, PageCacheEntry>();

/** The copies in memory, by path. */
export const PageCacheMap = {
  pageCacheMap: pageCacheMap as ReadonlyMap<string, PageCacheEntry>,

  read(path: string): PageCacheEntry | null {
    return pageCacheMap.get(path) ?? null;
  },
  write(entry: PageCacheEntry): void {
    pageCacheMap.set(entry.url, entry);
  },
  /** Adds a copy from the database, unless memory has a newer one. Returns the newer of the two. */
  addStored(stored: PageCacheEntry): PageCacheEntry {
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

  /** Starts to load all stored copies into memory, before they are needed. */
  syncDBWithCache(): Promise<void> {
    if (fetchPreCacheEnabled()) {
      unawaited(loadStoredPages);
    }
    return Promise.resolve();
  },
};

async function loadStoredPages(): Promise<void> {
  const wasReset = watchForReset();
  const { PageRepository } = await import('./PageRepository');
  const rows = await PageRepository.getAllPagesData();
  if (!wasReset()) {
    rows
      .flatMap((row) => entryFromRow(row) ?? [])
      .forEach((entry) => PageCacheMap.addStored(entry));
  }
}

/** Turns a database row into a copy. Returns `undefined` if the page in the row can't be read. */
function entryFromRow(row: PageRow): PageCacheEntry | undefined {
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
