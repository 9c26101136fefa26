import type { DataSyncRequest } from '@/network/wire/dataSync';
import type { PageFetchArgs } from '@/network/wire/page';
import type { RefreshType } from '@/network/wire/pageRoute';
import { isSameData } from '@/platform/json';
import type { PageCacheEntry } from '../cache/pageCache';

/**
 * Identifies a page. The path alone is not enough: many receipts, for example, have the same path
 * and differ only in their query.
 */
export interface PageAddress {
  /** The whole address, as the caller has passed it. */
  pageUri: string;
  path: string;
  /** The query without its "?". */
  query: string;
  requestContext?: Record<string, unknown>;
}

/** A screen's options for fetching a page. */
export interface PageFetchOptions extends Pick<
  PageFetchArgs,
  'exponentialBackoffFactor' | 'noTimeout' | 'ignoreMiddlewareRouting'
> {
  requestContext?: Record<string, unknown>;
  /**
   * The parameters of the action that opened the page. If they contain a `requestContext`, it
   * replaces the one above.
   */
  requestParams?: Record<string, unknown>;
  /** Data to request in addition to what the app requests with every page. */
  dataSyncRequests?: readonly DataSyncRequest[];
  /** Without this, the page is only fetched if there is no fresh copy of it. */
  refreshType?: RefreshType;
  /**
   * Whether the screen has fetched this page before. Then a page that is never cached isn't fetched
   * again. If missing, this is `true` as soon as the screen has an answer from the server for the
   * page.
   */
  reFetched?: boolean;
  /** Keeps an expired page usable until the answer comes. Otherwise the loader covers the page. */
  staysInUse?: boolean;
}

export function addressOf(
  pageUri: string,
  { requestParams, requestContext }: PageFetchOptions = {},
): PageAddress {
  const [path = '', query = ''] = pageUri.split('?');
  const context =
    requestParams && 'requestContext' in requestParams
      ? (requestParams.requestContext as PageAddress['requestContext'])
      : requestContext;
  return { pageUri, path, query, requestContext: context };
}

/** Whether two addresses lead to the same page. Query parameters for a toast make no difference. */
export function isSamePage(one: PageAddress, other: PageAddress): boolean {
  return (
    one.path === other.path &&
    queryOfPage(one) === queryOfPage(other) &&
    isSameRequestContext(one.requestContext, other.requestContext)
  );
}

const queryOfPage = ({ pageUri }: PageAddress) => withoutToast(pageUri).split('?')[1] ?? '';

/** Whether the copy was the answer to a request for exactly this address. */
export function isCopyOf(copy: PageCacheEntry, { query, requestContext }: PageAddress): boolean {
  return (
    (copy.queryParams ?? '') === query && isSameRequestContext(copy.requestContext, requestContext)
  );
}

function isSameRequestContext(one: unknown, other: unknown): boolean {
  return (isEmpty(one) && isEmpty(other)) || isSameData(one, other);
}

function isEmpty(value: unknown): boolean {
  return (
    value == null ||
    value === '' ||
    (typeof value === 'object' && Object.values(value).every((member) => member === undefined))
  );
}

/** The address without the query parameters for a toast. */
export function withoutToast(address: string): string {
  return removeQueryParams(address, ['showToast', 'toastType']);
}

/** The address without the query parameters that have one of these names. */
export function removeQueryParams(address: string, names: readonly string[] = []): string {
  const [path = '', query] = address.split('?');
  if (!query || names.length === 0) {
    return address;
  }
  const kept = query.split('&').filter((pair) => {
    const [name = ''] = pair.split('=');
    return name !== '' && !names.includes(name);
  });
  return kept.length > 0 ? `${path}?${kept.join('&')}` : path;
}
