import type { ActionResponse } from '@/network/wire/answer';
import type { PrimitiveCard } from '@/network/wire/card';
import type { GroupListWidgetData, PaginationAnswer, PaginationContext } from '@/network/wire/list';
import type { RenderableComponent } from '@/network/wire/value';
import { listOf } from '@/platform/json';

/** The state of a group list. */
export interface GroupPages {
  /** The widget's latest record, which contains the first page. */
  given: GroupListWidgetData;
  /** This is only replaced by a new list if cards were added or removed. */
  cards: readonly RenderableComponent<PrimitiveCard>[];
  /**
   * How many cards belong to the latest record. The cards after them are from before a refresh.
   * They stay until their pages have been fetched again, so that the list doesn't shrink under the
   * user.
   */
  freshCount: number;
  /** The ids of the groups whose head, the card that begins the group, is in the list. */
  heads: ReadonlySet<string>;
  /** Says how to get the next page. Undefined after the last one. */
  context?: PaginationContext;
  /** The latest request for a page, while it is running. */
  request?: object;
  /** Milliseconds until the list asks again. Set if the last answer contained no cards. */
  pause?: number;
}

export type GroupPagesChange =
  | { type: 'GIVEN'; given: GroupListWidgetData }
  | { type: 'ASKED'; request: object }
  | { type: 'ANSWERED'; request: object; answer?: ActionResponse };

export function firstPage(
  given: GroupListWidgetData,
  earlierCards: GroupPages['cards'] = [],
): GroupPages {
  const nothing: GroupPages = { given, cards: earlierCards, freshCount: 0, heads: new Set() };
  return withContext(withEntries(nothing, given.items), given.paginationContext);
}

/** Whether there are cards from before a refresh that still have to be replaced. */
export const isRenewing = ({ cards, freshCount }: GroupPages) => freshCount < cards.length;

export function groupPagesReducer(pages: GroupPages, change: GroupPagesChange): GroupPages {
  switch (change.type) {
    case 'GIVEN':
      return firstPage(change.given, pages.cards);
    case 'ASKED':
      return { ...pages, request: change.request };
    case 'ANSWERED':
      // The answer to an older request is ignored, since its cards would be in the list twice.
      return change.request === pages.request
        ? withAnswer({ ...pages, request: undefined }, change.answer)
        : pages;
  }
}

function withAnswer(pages: GroupPages, answer?: ActionResponse): GroupPages {
  const page = (answer?.actionResponseContext ?? {}) as PaginationAnswer;
  const next = withContext(
    withEntries(pages, page.data),
    page.updatedPaginationContext ?? (answer?.actionSuccess ? undefined : pages.context),
  );
  const shortestPause = page.updatedPaginationContext ? EMPTY_PAGE_PAUSE : FAILURE_PAUSE;
  return {
    ...next,
    // The pause doubles each time, to spare a server that has trouble or never reports a last page.
    pause:
      next.freshCount === pages.freshCount
        ? Math.max(shortestPause, (pages.pause ?? 0) * 2)
        : undefined,
  };
}

const EMPTY_PAGE_PAUSE = 500;
const FAILURE_PAUSE = 10_000;

/**
 * Adds cards. A later page may repeat the head of the group that it continues, which is left out.
 */
function withEntries(pages: GroupPages, entries: GroupListWidgetData['items']): GroupPages {
  const heads = new Set(pages.heads);
  const cards = listOf(entries).flatMap(({ id, parentId, renderableComponent }) => {
    const isRepeated = parentId === null && id !== undefined && heads.has(id);
    if (parentId === null && id) {
      heads.add(id);
    }
    return isRepeated || !renderableComponent ? [] : [renderableComponent];
  });
  if (cards.length === 0) {
    return pages;
  }
  const freshCount = pages.freshCount + cards.length;
  const fresh = [...pages.cards.slice(0, pages.freshCount), ...cards];
  return { ...pages, cards: [...fresh, ...pages.cards.slice(freshCount)], freshCount, heads };
}

/** After the last page, any cards that are left from before a refresh are removed. */
function withContext(pages: GroupPages, context?: PaginationContext): GroupPages {
  return !context && isRenewing(pages)
    ? { ...pages, context, cards: pages.cards.slice(0, pages.freshCount) }
    : { ...pages, context };
}
