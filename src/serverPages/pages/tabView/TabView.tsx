import { memo, useEffect, useEffectEvent } from 'react';
import type { Action } from '@/network/wire/action';
import { textOrNone } from '@/platform/json';
import { PageWorkScope } from '../fetch/pageWork';
import { usePageFetch } from '../fetch/usePageFetch';
import { WrappedMultiWidgetPage } from '../list/MultiWidgetPage';
import { PageCopyContext } from '../pageCopy';
import { TabPageContext } from './tabPage';

interface Props {
  action?: Action;
  /** When the app requested the page that lists the tabs, in epoch milliseconds. */
  tabsAskedAt?: number;
}

/** Fetches and shows the page of one tab. The tab is empty until its page has come. */
export const TabView = memo(({ action, tabsAskedAt = Infinity }: Props) => {
  const url = textOrNone(action?.url);
  const params = action?.params;
  // No loader covers a tab, so the old page has to stay usable while it is fetched again.
  const opening = url ? { url, requestParams: { ...params }, staysInUse: true } : undefined;
  const { fetch, page, pageKey, isCached, updatedAt, beginWork } = usePageFetch(opening);
  const fetchPage = useEffectEvent(() => {
    // The list of tabs may have come from the cache first and from the server later. Then the page
    // of this tab may have been fetched already.
    const isNewer = updatedAt !== undefined && updatedAt > tabsAskedAt;
    if (opening && !isNewer) {
      fetch(opening.url, opening);
    }
  });
  useEffect(() => fetchPage(), [action]);

  return opening ? (
    <PageCopyContext value={isCached}>
      <PageWorkScope begin={beginWork}>
        <TabPageContext
          value={{
            url: opening.url,
            refresh: () => fetch(opening.url, { ...opening, refreshType: 'SOFT_REFRESH' }),
          }}
        >
          <WrappedMultiWidgetPage key={pageKey} pageData={page} updatedAt={updatedAt} />
        </TabPageContext>
      </PageWorkScope>
    </PageCopyContext>
  ) : null;
});
