import { memo, useEffect, useEffectEvent } from 'react';
import type { Action } from '@/network/wire/action';
import { textOrNone } from '@/platform/json';
import { usePageFetch } from '../fetch/usePageFetch';
import { WrappedMultiWidgetPage } from '../list/MultiWidgetPage';
import { PageCopyContext } from '../pageCopy';

/** The page that a tab names. While there is none it stays empty. */
export const TabView = memo(({ action }: { action?: Action }) => {
  const url = textOrNone(action?.url);
  const params = action?.params;
  const opening = url ? { url, requestParams: { ...params } } : undefined;
  const { fetch, page, pageKey, isCached, updatedAt } = usePageFetch(opening);
  const fetchPage = useEffectEvent(() => {
    if (opening) {
      fetch(opening.url, opening);
    }
  });
  useEffect(() => fetchPage(), [action]);

  return opening ? (
    <PageCopyContext value={isCached}>
      <WrappedMultiWidgetPage key={pageKey} pageData={page} updatedAt={updatedAt} />
    </PageCopyContext>
  ) : null;
});
