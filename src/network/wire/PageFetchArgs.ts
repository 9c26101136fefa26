import type { PageFetchRequest } from './PageFetchRequest';

/** One page fetch, as callers hand it to the client. */
export interface PageFetchArgs {
  payload: PageFetchRequest;
  /** A page screen's own fetch: its outcome clears or raises the back-off of the failed page. */
  clientRefetchPage?: boolean;
  /** Doubles the time-out that many times. */
  exponentialBackoffFactor?: number;
  noTimeout?: boolean;
  ignoreMiddlewareRouting?: boolean;
  customHeaders?: Record<string, string>;
}
