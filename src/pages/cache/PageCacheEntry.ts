import type { PageResponse } from '@/network/wire/PageResponse';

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
