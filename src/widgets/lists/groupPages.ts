import type { ActionResponse } from '@/network/wire/answer';
import type {
  GroupListEntry,
  GroupListWidgetData,
  PaginationAnswer,
  PaginationContext,
} from '@/network/wire/list';
import { listOf } from '@/platform/json';

/** What a group list holds by now. */
export interface GroupPages {
  /** The record that it began with. */
  given: GroupListWidgetData;
  entries: readonly GroupListEntry[];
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
  return { given, entries: listOf(given.items), context: given.paginationContext };
}

export function groupPagesReducer(pages: GroupPages, change: GroupPagesChange): GroupPages {
  switch (change.type) {
    case 'GIVEN':
      return firstPage(change.given);
    case 'ASKED':
      return { ...pages, request: change.request };
    case 'ANSWERED':
      // One from before a refresh, or asked for once more since, would bring its cards twice.
      return change.request === pages.request ? withAnswer(pages, change.answer) : pages;
  }
}

/** A call that failed leaves the context: the end of the list, reached again, asks again. */
function withAnswer(pages: GroupPages, answer?: ActionResponse): GroupPages {
  const { data, updatedPaginationContext } = (answer?.actionResponseContext ??
    {}) as PaginationAnswer;
  return {
    ...pages,
    entries: [...pages.entries, ...listOf(data)],
    context: updatedPaginationContext ?? (answer?.actionSuccess ? undefined : pages.context),
    request: undefined,
  };
}

/** The cards to draw. A later page may repeat the head of the group that it goes on with. */
export function shownCards(entries: readonly GroupListEntry[]) {
  const heads = new Set<string>();
  return entries.flatMap(({ id, parentId, renderableComponent }) => {
    if (parentId === null && id) {
      if (heads.has(id)) {
        return [];
      }
      heads.add(id);
    }
    return renderableComponent ?? [];
  });
}
