import type { RefreshType } from '@/network/wire/RefreshType';

export interface PageFetchSituation {
  refreshType?: RefreshType;
  /** The page is one of those that are always fetched. */
  isNeverCached: boolean;
  reFetched: boolean;
  isOnline: boolean;
  /** A request for the same page is under way. */
  isOnItsWay: boolean;
  /** The copy at hand; none, or one of another page, leaves it out. Times in milliseconds. */
  copy?: { age: number; softTtl: number; hardTtl: number };
}

export interface PageFetchDecision {
  /** "DROP" clears the screen too; "KEEP" changes nothing. */
  copy: 'SHOW' | 'DROP' | 'KEEP';
  sendsRequest: boolean;
}

/** Whether a page is shown from its copy, fetched, or both. */
export function decidePageFetch(situation: PageFetchSituation): PageFetchDecision {
  const { copy, wantsRequest } = wish(situation);
  const isRefresh = ['HARD_REFRESH', 'SOFT_REFRESH'].includes(situation.refreshType ?? '');
  const isAnswered = situation.isOnItsWay && !isRefresh;
  return { copy, sendsRequest: wantsRequest && situation.isOnline && !isAnswered };
}

function wish({ refreshType, isNeverCached, reFetched, copy }: PageFetchSituation): {
  copy: PageFetchDecision['copy'];
  wantsRequest: boolean;
} {
  if (refreshType === 'HARD_REFRESH') {
    return { copy: 'DROP', wantsRequest: true };
  }
  if (isNeverCached) {
    return { copy: 'KEEP', wantsRequest: !reFetched };
  }
  if (!copy) {
    return { copy: 'KEEP', wantsRequest: true };
  }
  if (refreshType === 'NO_REFRESH') {
    return { copy: 'SHOW', wantsRequest: false };
  }
  if (copy.age > copy.hardTtl) {
    return { copy: 'DROP', wantsRequest: true };
  }
  return { copy: 'SHOW', wantsRequest: refreshType === 'SOFT_REFRESH' || copy.age > copy.softTtl };
}
