/*
 * Turns a page answer into a cache entry and spreads it over the memory map, the database and, for
 * the home page, the Redux store. Nothing here is awaited, so memory is up to date as soon as the
 * call returns.
 */
import type { PageResponse } from '@/network/wire/PageResponse';
import { updateHomePageCache } from '@/pages/HomepageCacheSlice';
import { now } from '@/platform/chance/chance';
import { dispatch } from '@/platform/store/storeRef';
import type { PageCacheEntry } from './PageCacheEntry';
import { PageCacheMap } from './PageCacheMap';
import { reportFailedWrite } from './reportFailedWrite';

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
  // An empty query is kept as undefined, which isCopyOf reads as '' again. Missing lifetimes
  // become 0, so decidePageFetch counts the copy as outdated once its age is 1 ms.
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
  if (path === '/homepage') {
    writeHomePageToStore(entry);
  }
  PageCacheMap.write(entry);
  // The catch covers a failed import as well as a failed write; the memory copy stays in both
  // cases.
  import('./PageRepository')
    .then(({ PageRepository }) => PageRepository.writePageToDB(entry, path))
    .catch(reportFailedWrite);
}

export function writeHomePageToStore(entry: PageCacheEntry): void {
  // Query and request context are left out here, so an entry that readHomepage builds has neither.
  const { updatedAt, softTtl, hardTtl, backTtl, data } = entry;
  dispatch(updateHomePageCache({ updatedAt, softTtl, hardTtl, backTtl, page: data }));
}
