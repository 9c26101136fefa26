import { pathOf } from '@/navigation/pathOf';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { readPageFromMemory } from '../cache/readPage';

const pages = new WeakMap<PageRouteParams, { page?: PageResponse }>();

/**
 * The copy that was in memory when these parameters were first looked at: the page that a screen
 * most likely opens with. Later answers stay the same, whatever the cache holds by then.
 */
export function pageAtHand(params: PageRouteParams): PageResponse | undefined {
  const known = pages.get(params) ?? { page: readPageFromMemory(pathOf(params.url))?.data };
  pages.set(params, known);
  return known.page;
}
