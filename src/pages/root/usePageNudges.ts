import { useEffect } from 'react';
import type { PageNudges } from '@/network/wire/PageNudges';
import { startService } from '@/platform/services/startService';
import { dispatch } from '@/platform/store/storeRef';
import { setPageCacheContext } from '@/platform/ui/UiContextSlice';

/** Does what a page wants done when it comes from the server; a held copy has had its turn. */
export function usePageNudges(nudges: PageNudges | undefined, isCached = false): void {
  useEffect(() => {
    if (nudges && !isCached) {
      startService('handlePageNudges', nudges);
    }
  }, [nudges, isCached]);

  useEffect(() => {
    dispatch(setPageCacheContext(isCached));
  }, [isCached]);
}
