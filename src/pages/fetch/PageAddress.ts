import { removeQueryParams } from '@/pages/removeQueryParams';
import { isSameData } from '@/platform/json/isSameData';
import type { PageCacheEntry } from '../cache/PageCacheEntry';
import type { PageFetchOptions } from './PageFetchOptions';

/** What tells one page from another: a path alone may serve many receipts. */
export interface PageAddress {
  /** The whole URL as the caller gave it. */
  pageUri: string;
  path: string;
  /** Without the "?". */
  query: string;
  requestContext?: Record<string, unknown>;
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

function queryOfPage({ pageUri }: PageAddress): string {
  return removeQueryParams(pageUri, ['showToast', 'toastType']).split('?')[1] ?? '';
}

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
