import type { PageCacheEntry } from './PageCacheEntry';
import type { PageRow } from './PageRepository';

/** A stored page; nothing for a row whose page can't be read. */
export function entryOfRow(row: PageRow): PageCacheEntry | undefined {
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
