import { createElement, useRef, useState, type PropsWithChildren, type ReactNode } from 'react';
import { StyleSheet, View, type FlatList, type ViewStyle } from 'react-native';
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
import { UnfocusedWhileHidden } from '../tabView/UnfocusedWhileHidden';

// Most sessions never show an error screen, so its code is only loaded when it is needed.
const ErrorScreenWidget = lazyView(
  async () => (await import('@/serverPages/actions/errorScreens/ErrorScreen')).ErrorScreenWidget,
);

interface PageProps {
  params: PageRouteParams;
  page?: PageResponse;
  /** The page that stays mounted but hidden, while there is no other page to show. */
  covered?: { page: PageResponse; layout: LayoutChoice };
  /**
   * Different for each page, so that no state, such as the selected tab, is kept for the next one.
   */
  pageKey: number;
}

interface Props
  extends PageProps, Pick<PageLayoutProps, 'isLoading' | 'onRefresh' | 'updatedAt' | 'askedAt'> {
  layout: LayoutChoice;
  /** Whether the page belongs to a bottom tab, so that the tab bar covers its foot. */
  isTab: boolean;
}

/** Draws a page in the layout that was chosen for it. */
export function PageLayout({
  layout,
  params,
  page,
  covered,
  pageKey,
  isTab,
  askedAt,
  ...list
}: Props) {
  const listRef = useRef<FlatList<Slot>>(null);
  const { url } = params;
  const { insets } = usePlatformSafeArea();
  const { coveredHeight } = useTabBarStyle();

  if (layout.kind === 'SHEET') {
    return <PageSheet {...{ layout, params, page, covered, pageKey }} />;
  }
  // The error card already has padding at its foot, so this margin leaves out the bottom inset.
  const errorMargin = isTab && { marginBottom: coveredHeight - insets.bottom };
  const error = layout.kind === 'ERROR' && (
    <View style={[styles.filling, errorMargin]}>
      {/* Without a connection, a browser can't load the code of the error screen. That must not
          affect the hidden page, which returns later. */}
      <ErrorBoundary>
        <ErrorScreenWidget errorScreenType={layout.errorType} logErrorURL={url} />
      </ErrorBoundary>
    </View>
  );
  const drawn = covered ?? { page, layout };
  const drawOwn = (name: PageLayoutName) => {
    const ownLayout = findPageLayout(name);
    const ownPage = { ...list, askedAt, key: pageKey, page: drawn.page ?? {}, url };
    return ownLayout && createElement(ownLayout, ownPage);
  };
  if (params.screenType === ScreenType.WebView) {
    return (
      <KeptPage key={url} isCovered={Boolean(error)} cover={error}>
        {drawOwn('WebView')}
      </KeptPage>
    );
  }
  const ownPage = drawn.layout.kind === 'OWN' && drawOwn(drawn.layout.name);
  const hasPage = drawn.layout.kind === 'OWN' || drawn.layout.kind === 'LIST';
  return (
    <KeptPage isCovered={Boolean(covered || error)} cover={error}>
      {ownPage ||
        // The plain list also replaces a special layout that isn't registered.
        (hasPage && (
          <WrappedMultiWidgetPage
            key={pageKey}
            {...list}
            pageData={drawn.page}
            scrollEnabled
            listRef={listRef}
          />
        ))}
    </KeptPage>
  );
}

interface KeptProps extends PropsWithChildren {
  /** Hides the page from the user, and also from taps, the keyboard and screen readers. */
  isCovered: boolean;
  /** Shown in place of the page. Not needed while the app's loader covers the whole screen. */
  cover: ReactNode;
  style?: ViewStyle;
}

/** Keeps an open page mounted while it is hidden, so that the user's input on it isn't lost. */
function KeptPage({ isCovered, cover, style = styles.filling, children }: KeptProps) {
  const [hasOpened, setOpened] = useState(!isCovered);
  if (!isCovered && !hasOpened) {
    setOpened(true);
  }
  return (
    <View style={style}>
      <View
        {...{ inert: isCovered }}
        aria-hidden={isCovered}
        style={[style, isCovered && styles.covered]}
      >
        {/* If the hidden page were focused, its camera would go on scanning and open payments. */}
        {hasOpened && <UnfocusedWhileHidden isHidden={isCovered}>{children}</UnfocusedWhileHidden>}
      </View>
      {cover && <View style={StyleSheet.absoluteFill}>{cover}</View>}
    </View>
  );
}

interface SheetProps extends PageProps {
  layout: Extract<LayoutChoice, { kind: 'SHEET' }>;
}

/** Shows a page in a sheet over the previous screen. */
function PageSheet({ layout, params, page, covered, pageKey }: SheetProps) {
  const { content, errorType } = layout;
  const drawnPage = covered?.page ?? page;
  const hasError = content === 'ERROR';
  const loader = content === 'LOADER' && <LoadingComponent noNavBarChange />;
  const { url, screenType, canDismissBottomSheet = true } = params;
  return (
    <BottomSheetPage
      onClose={goBack}
      canDismissBottomSheet={canDismissBottomSheet}
      customInnerContainerStyle={
        hasError ? undefined : drawableStyle(drawnPage?.pageData?.layoutParams)
      }
    >
      {drawnPage ? (
        <KeptPage
          isCovered={covered !== undefined}
          cover={loader}
          // The sheet gets the height of the error, not that of the hidden page.
          style={hasError ? StyleSheet.absoluteFill : styles.inSheet}
        >
          <WrappedMultiWidgetPage key={pageKey} pageData={drawnPage} />
        </KeptPage>
      ) : (
        loader
      )}
      {hasError && (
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
  // The sheet is as high as its page, up to a limit. Above that limit, the page has to shrink.
  inSheet: { flexGrow: 1, flexShrink: 1 },
  covered: { opacity: 0, pointerEvents: 'none' },
});
