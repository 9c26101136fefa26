import type { ActionResponse } from '@/network/wire/answer';
import type { PrimitiveCard } from '@/network/wire/card';
import type { GroupListWidgetData, PaginationAnswer, PaginationContext } from '@/network/wire/list';
import type { RenderableComponent } from '@/network/wire/value';
import { listOf } from '@/platform/json';

/** What a group list holds by now. */
export interface GroupPages {
  /** The record that it began with. */
  given: GroupListWidgetData;
  /** Another list only when cards have come or gone. */
  cards: readonly RenderableComponent<PrimitiveCard>[];
  /**
   * How many cards belong to the present record. Those after them are from before a refresh: they stay
   * until their pages have been fetched anew, so that the list doesn't shrink under the user.
   */
  freshCount: number;
  /** The ids of the groups whose heads are among the cards. */
  heads: ReadonlySet<string>;
  /** Brings the next page; none after the last one. */
  context?: PaginationContext;
  /** The latest request for a page, while it runs. */
  request?: object;
  /** Milliseconds until the page is asked for again, where the last answer has brought no cards. */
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

/** Whether cards from before a refresh are still to be replaced. */
export const isRenewing = ({ cards, freshCount }: GroupPages) => freshCount < cards.length;

export function groupPagesReducer(pages: GroupPages, change: GroupPagesChange): GroupPages {
  switch (change.type) {
    case 'GIVEN':
      return firstPage(change.given, pages.cards);
    case 'ASKED':
      return { ...pages, request: change.request };
    case 'ANSWERED':
      // One from before a refresh, or asked for once more since, would bring its cards twice.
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
  const least = page.updatedPaginationContext ? EMPTY_PAGE_PAUSE : FAILURE_PAUSE;
  return {
    ...next,
    // Longer each time: a server that has trouble, or never says that it has no more, is spared.
    pause:
      next.freshCount === pages.freshCount ? Math.max(least, (pages.pause ?? 0) * 2) : undefined,
  };
}

const EMPTY_PAGE_PAUSE = 500;
const FAILURE_PAUSE = 10_000;

/** A later page may repeat the head of the group that it goes on with. */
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

/** After the last page there is nothing that cards from before a refresh could wait for. */
function withContext(pages: GroupPages, context?: PaginationContext): GroupPages {
  return !context && isRenewing(pages)
    ? { ...pages, context, cards: pages.cards.slice(0, pages.freshCount) }
    : { ...pages, context };
}
