import {
  useNavigation,
  useRoute,
  type NavigationProp,
  type ParamListBase,
  type RouteProp,
} from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { PaymentSource } from '@/db/columns';
import { PullToRefresh } from '@/designsystem/layout/PullToRefresh';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { listOf } from '@/platform/json';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { HiddenWhileLoading } from '@/platform/ui/lazyView';
import {
  BottomBarSlot,
  PageBoundary,
  usePageStatusBar,
  WrappedMultiWidgetPage,
} from '@/serverPages/pages/list/MultiWidgetPage';
import { NestedPageContext } from '@/serverPages/pages/list/PageList';
import { pageContentStyle } from '@/serverPages/pages/list/pageListLayout';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import { TransactionHistory, type HistoryScroller } from '../list/TransactionHistory';
import { useNativeLedgerSync } from '../sync/useNativeLedgerSync';
import { HistorySearchBar } from './HistorySearchBar';
import { useHistorySearch } from './useHistorySearch';

/** The page with all payments of the user. */
export function LedgerPage(props: PageLayoutProps) {
  return <TransactionHistoryPage {...props} />;
}

/** The page with the user's recharges. */
export function BillsHistoryPage(props: PageLayoutProps) {
  return <TransactionHistoryPage {...props} source={PaymentSource.BILLS} />;
}

interface Props extends PageLayoutProps {
  /** "BILLS" for a history with only recharges. */
  source?: string;
}

/** A history that can be searched and filtered, below the widgets from the server. */
function TransactionHistoryPage(props: Props) {
  const { params = {} } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  usePageStatusBar(false, params.screenType);
  return (
    <PageBoundary page={props.page} params={params}>
      {listOf(props.page.slots).length > 0 && (
        <History {...props} isBottomBar={params.isBottomBar} />
      )}
      <BottomBarSlot screenType={params.screenType} />
    </PageBoundary>
  );
}

function History({
  page,
  source,
  isLoading,
  onRefresh,
  updatedAt,
  isBottomBar,
}: Props & { isBottomBar?: boolean }) {
  const { dataId } = listOf(page.slots).at(-1) ?? {};
  const search = useHistorySearch(source, dataId);
  const [isEmpty, setEmpty] = useState(true);
  const scroller = useRef<HistoryScroller>(null);
  const contentContainerStyle = useContentStyle(isBottomBar);
  useNativeLedgerSync(true);
  useOnTabLeave(() => {
    search.clear();
    // The page is out of view, so the user doesn't see it scroll.
    scroller.current?.scrollToOffset({ offset: 0 });
  });

  // Created inside the function below, the list would be drawn again for each letter that is typed.
  const history = (
    <TransactionHistory
      dataId={dataId}
      source={source}
      results={search.results}
      footerWidget={page.pageData?.footer}
      handleEmptyStateChange={setEmpty}
      scroller={scroller}
      contentContainerStyle={contentContainerStyle}
      ListHeaderComponent={
        <WrappedMultiWidgetPage
          pageData={widgetsAbove(page)}
          updatedAt={updatedAt}
          scrollEnabled={false}
          ignoreBottombarSpace
        />
      }
      refreshControl={
        <PullToRefresh
          enabled={page.pageMeta?.refreshPage === true}
          refreshing={isLoading}
          onRefresh={onRefresh}
        />
      }
    />
  );

  return (
    <NestedPageContext value>
      <View style={styles.page}>
        <HiddenWhileLoading>
          {(isHidden) => (
            <View style={[styles.content, isHidden && styles.hidden]}>
              <HistorySearchBar search={search} canFilter={!isEmpty} />
              {history}
            </View>
          )}
        </HiddenWhileLoading>
      </View>
    </NestedPageContext>
  );
}

/**
 * Returns the page with only the widgets above the history. The last slot represents the history
 * itself, and the footer is shown at the end of the history.
 */
function widgetsAbove({ pageData, slots, ...page }: PageResponse): PageResponse {
  const { footer: _, ...others } = pageData ?? {};
  return {
    ...page,
    // The scroll area already has padding at its sides.
    pageData: { ...others, layoutParams: { ...others.layoutParams, flex: undefined, padding: '' } },
    slots: listOf(slots).slice(0, -1),
  };
}

/** Keeps the content clear of the bottom tabs, which cover a part of the page, and of the edges. */
function useContentStyle(isBottomBar?: boolean): ViewStyle {
  const { insets } = usePlatformSafeArea();
  const { coveredHeight, tabBarPaddingBottom } = useTabBarStyle();
  const { paddingBottom, ...style } = pageContentStyle(undefined, {
    coveredHeight,
    tabBarPaddingBottom,
    insets,
    isBottomBar,
  });
  return { ...style, paddingHorizontal: 24, paddingBottom: Number(paddingBottom) + 34 };
}

/**
 * Calls `onLeave` when the user changes to another tab, but not when a page opens above the tabs.
 */
function useOnTabLeave(onLeave: () => void): void {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const { key } = useRoute();
  const leave = useEffectEvent(onLeave);

  useEffect(() => {
    let wasInFront = true;
    return navigation.addListener('state', ({ data: { state } }) => {
      const isInFront = state.type !== 'tab' || state.routes[state.index]?.key === key;
      if (wasInFront && !isInFront) {
        leave();
      }
      wasInFront = isInFront;
    });
  }, [navigation, key]);
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
  content: { flex: 1 },
  hidden: { opacity: 0, pointerEvents: 'none' },
});
