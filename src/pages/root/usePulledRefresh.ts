import { useState } from 'react';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import type { PageFetch } from '../fetch/usePageFetch';

/** The user pulls the page down to have it anew, and sees that it is on its way. */
export function usePulledRefresh(
  { url, requestContext, requestParams }: PageRouteParams,
  { fetch, isOnItsWay }: PageFetch,
): { isRefreshing: boolean; refresh: () => void } {
  const [isPulled, setPulled] = useState(false);
  if (isPulled && !isOnItsWay) {
    setPulled(false);
  }
  return {
    isRefreshing: isPulled && isOnItsWay,
    refresh: () => {
      fetch(url, { requestContext, requestParams, refreshType: 'SOFT_REFRESH', reFetched: false });
      setPulled(true);
    },
  };
}
