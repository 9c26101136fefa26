import { createElement, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type FlatList } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { goBack } from '@/navigation/navigationService';
import { ScreenType } from '@/navigation/Routes';
import type { PageResponse, Slot } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { lazyView } from '@/platform/ui/lazyView';
import { WrappedMultiWidgetPage } from '../list/MultiWidgetPage';
import {
  findPageLayout,
  type LayoutChoice,
  type PageLayoutName,
  type PageLayoutProps,
} from '../pageLayouts';

// Most starts of the app never load it.
const ErrorScreenWidget = lazyView(
  async () => (await import('@/actions/errorScreens/ErrorScreen')).ErrorScreenWidget,
);

interface PageProps {
  params: PageRouteParams;
  page?: PageResponse;
  /** Nothing that a layout holds, such as its tab, passes over to another page. */
  pageKey: number;
}

interface Props extends PageProps, Pick<PageLayoutProps, 'isLoading' | 'onRefresh' | 'updatedAt'> {
  layout: LayoutChoice;
  /** The bottom tabs stand below the page. */
  isTab: boolean;
}

/** Draws a page in the layout that was chosen for it. */
export function PageLayout({ layout, params, page, pageKey, isTab, ...list }: Props) {
  const listRef = useRef<FlatList<Slot>>(null);
  const { url } = params;
  const { insets } = usePlatformSafeArea();
  const { coveredHeight } = useTabBarStyle();

  if (layout.kind === 'SHEET') {
    return <PageSheet {...{ layout, params, page, pageKey }} />;
  }
  // An error's card keeps clear of the screen's edge by itself.
  const errorMargin = isTab && { marginBottom: coveredHeight - insets.bottom };
  const error = layout.kind === 'ERROR' && (
    <View style={[styles.filling, errorMargin]}>
      {/* Without a connection a browser can't load its code; the page that returns needs none. */}
      <ErrorBoundary>
        <ErrorScreenWidget errorScreenType={layout.errorType} logErrorURL={url} />
      </ErrorBoundary>
    </View>
  );
  const drawOwn = (name: PageLayoutName) => {
    const ownLayout = findPageLayout(name);
    return ownLayout && createElement(ownLayout, { ...list, key: pageKey, page: page ?? {}, url });
  };
  if (params.screenType === ScreenType.WebView) {
    return (
      <KeptPage key={url} cover={error}>
        {drawOwn('WebView')}
      </KeptPage>
    );
  }
  if (error) {
    return error;
  }
  if (layout.kind === 'NOTHING') {
    return null;
  }
  const ownPage = layout.kind === 'OWN' && drawOwn(layout.name);
  if (ownPage) {
    return ownPage;
  }
  // Also in place of a layout that no feature has brought.
  return (
    <WrappedMultiWidgetPage
      key={pageKey}
      {...list}
      pageData={page}
      scrollEnabled
      listRef={listRef}
    />
  );
}

/** A page that would lose what the user has typed there: once open, it stays so under its cover. */
function KeptPage({ cover, children }: { cover: ReactNode; children: ReactNode }) {
  const isCovered = Boolean(cover);
  const [hasOpened, setOpened] = useState(!isCovered);
  if (!isCovered && !hasOpened) {
    setOpened(true);
  }
  return (
    <View style={styles.filling}>
      <View aria-hidden={isCovered} style={styles.filling}>
        {hasOpened && children}
      </View>
      {isCovered && <View style={StyleSheet.absoluteFill}>{cover}</View>}
    </View>
  );
}

interface SheetProps extends PageProps {
  layout: Extract<LayoutChoice, { kind: 'SHEET' }>;
}

/** A page in a sheet over the screen before it. */
function PageSheet({ layout: { content, errorType }, params, page, pageKey }: SheetProps) {
  const { url, screenType, canDismissBottomSheet = true } = params;
  return (
    <BottomSheetPage
      onClose={goBack}
      canDismissBottomSheet={canDismissBottomSheet}
      customInnerContainerStyle={drawableStyle(page?.pageData?.layoutParams)}
    >
      {content === 'PAGE' && <WrappedMultiWidgetPage key={pageKey} pageData={page} />}
      {content === 'LOADER' && <LoadingComponent noNavBarChange />}
      {content === 'ERROR' && (
        <ErrorScreenWidget
          errorScreenType={errorType}
          pageScreenType={screenType}
          logErrorURL={url}
        />
      )}
    </BottomSheetPage>
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
});
