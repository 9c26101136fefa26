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
  /** When the answer that names the tabs was asked for, in epoch milliseconds. */
  tabsAskedAt?: number;
}

/** The page that a tab names. While there is none it stays empty. */
export const TabView = memo(({ action, tabsAskedAt = Infinity }: Props) => {
  const url = textOrNone(action?.url);
  const params = action?.params;
  // Nothing covers a tab while it is fetched.
  const opening = url ? { url, requestParams: { ...params }, staysInUse: true } : undefined;
  const { fetch, page, pageKey, isCached, updatedAt, beginWork } = usePageFetch(opening);
  const fetchPage = useEffectEvent(() => {
    // If the tabs came from a copy first, this page may have been fetched before their answer came.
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
