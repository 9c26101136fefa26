import type { DataSyncRequest } from '@/network/wire/dataSync';
import type { PageFetchArgs } from '@/network/wire/page';
import type { RefreshType } from '@/network/wire/pageRoute';
import { isSameData } from '@/platform/json';
import type { PageCacheEntry } from '../cache/pageCache';

/** What tells one page from another: a path alone may serve many receipts. */
export interface PageAddress {
  /** The whole URL as the caller gave it. */
  pageUri: string;
  path: string;
  /** Without the "?". */
  query: string;
  requestContext?: Record<string, unknown>;
}

/** How a screen wants its page; all of it may be left out. */
export interface PageFetchOptions extends Pick<
  PageFetchArgs,
  'exponentialBackoffFactor' | 'noTimeout' | 'ignoreMiddlewareRouting'
> {
  requestContext?: Record<string, unknown>;
  /** The parameters of the action that opened the page. Their own `requestContext` counts first. */
  requestParams?: Record<string, unknown>;
  /** Asked for beside what every page asks for. */
  dataSyncRequests?: readonly DataSyncRequest[];
  /** Without one, only a missing, other or outdated copy is fetched. */
  refreshType?: RefreshType;
  /**
   * A repeat: a page that is never cached stays as it is. Left out, it is one when the screen holds
   * a network answer for the same page.
   */
  reFetched?: boolean;
  /** An expired page stays usable until its answer comes. Otherwise the loader covers it. */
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

/** The parameters that only raise a toast make no other page. */
export function isSamePage(one: PageAddress, other: PageAddress): boolean {
  return (
    one.path === other.path &&
    queryOfPage(one) === queryOfPage(other) &&
    isSameRequestContext(one.requestContext, other.requestContext)
  );
}

const queryOfPage = ({ pageUri }: PageAddress) => withoutToast(pageUri).split('?')[1] ?? '';

/** Whether a copy came as the answer to the very same request. */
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

/** The address without what it raises a toast for. */
export function withoutToast(address: string): string {
  return removeQueryParams(address, ['showToast', 'toastType']);
}

/** The address without the named parameters of its query. */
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
