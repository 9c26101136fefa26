import type { ActionResponse } from '@/network/wire/answer';
import type { PrimitiveCard } from '@/network/wire/card';
import type { GroupListWidgetData, PaginationAnswer, PaginationContext } from '@/network/wire/list';
import type { RenderableComponent } from '@/network/wire/value';
import { listOf } from '@/platform/json';

/** What a group list holds by now. */
export interface GroupPages {
  /** The record that it began with. */
  given: GroupListWidgetData;
  /** A new list for each page that has come, also for an empty one. */
  cards: readonly RenderableComponent<PrimitiveCard>[];
  /** The ids of the groups whose heads are among the cards. */
  heads: ReadonlySet<string>;
  /** Brings the next page; none after the last one. */
  context?: PaginationContext;
  /** The latest request for a page, while it runs. */
  request?: object;
}

export type GroupPagesChange =
  | { type: 'GIVEN'; given: GroupListWidgetData }
  | { type: 'ASKED'; request: object }
  | { type: 'ANSWERED'; request: object; answer?: ActionResponse };

export function firstPage(given: GroupListWidgetData): GroupPages {
  const nothing: GroupPages = { given, cards: [], heads: new Set() };
  return { ...withEntries(nothing, given.items), context: given.paginationContext };
}

export function groupPagesReducer(pages: GroupPages, change: GroupPagesChange): GroupPages {
  switch (change.type) {
    case 'GIVEN':
      return firstPage(change.given);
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
  const context = page.updatedPaginationContext;
  if (!context && !answer?.actionSuccess && !page.data) {
    // The end of the list, reached again, asks again.
    return pages;
  }
  return {
    ...withEntries(pages, page.data),
    context: context ?? (answer?.actionSuccess ? undefined : pages.context),
  };
}

/** A later page may repeat the head of the group that it goes on with. */
function withEntries(pages: GroupPages, entries: GroupListWidgetData['items']): GroupPages {
  const heads = new Set(pages.heads);
  const cards = listOf(entries).flatMap(({ id, parentId, renderableComponent }) => {
    const isRepeated = parentId === null && id !== undefined && heads.has(id);
    if (parentId === null && id) {
      heads.add(id);
    }
    return isRepeated ? [] : (renderableComponent ?? []);
  });
  return { ...pages, cards: [...pages.cards, ...cards], heads };
}
