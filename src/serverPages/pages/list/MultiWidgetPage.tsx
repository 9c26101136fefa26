import { useIsFocused, useNavigation, useRoute, type RouteProp } from '@react-navigation/native';
import { use, useEffect, useState, type PropsWithChildren, type RefObject } from 'react';
import { View, type FlatList, type FlatListProps } from 'react-native';
import { useSelector } from 'react-redux';
import { ContentComponent } from '@/designsystem/layout/contentSlot';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { KeyboardAvoidingWrapper } from '@/designsystem/layout/safeArea';
import { ScreenType } from '@/navigation/Routes';
import type { PageResponse, Slot } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { dispatch } from '@/platform/storeRef';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { SystemBarManager } from '@/platform/system/SystemBarManager';
import { lazyView } from '@/platform/ui/lazyView';
import { offsetVirtualizedList, selectOffsetVirtualizedList } from '@/platform/ui/UiContextSlice';
import { NestedPageContext, PageList } from './PageList';
import { hasScanner, keyboardRoom, listedSlots } from './pageListLayout';
import { ViewTrackerProvider } from './viewTracker';

const FailedPage = lazyView(async () => (await import('./FailedPage')).FailedPage);

export interface MultiWidgetPageProps extends Pick<
  FlatListProps<Slot>,
  'onScroll' | 'scrollEnabled'
> {
  pageData?: PageResponse;
  /** Whether to show that this page is being fetched. */
  isLoading?: boolean;
  onRefresh?: () => void;
  /** When the app received the page on screen, in epoch milliseconds. */
  updatedAt?: number;
  /** Widgets can only ask the page to scroll if the caller passes this. */
  listRef?: RefObject<FlatList<Slot> | null>;
  /**
   * Stops the scrolling for a while. Unlike `scrollEnabled`, this keeps the state of the widgets.
   */
  isHeldStill?: boolean;
  /** Leaves no room for the bottom tabs or the bottom inset of the screen. */
  ignoreBottombarSpace?: boolean;
  /**
   * The page is the scrolling content of a bottom sheet. Pulling it down at its top moves the
   * sheet.
   */
  isGRBottomSheetPage?: boolean;
  /** Replaces React Native's own list. */
  List?: typeof FlatList;
}

/** The plain layout of a page: the title, all slots from top to bottom, and the footer. */
export function WrappedMultiWidgetPage(props: MultiWidgetPageProps) {
  return (
    <ViewTrackerProvider>
      <MultiWidgetPage {...props} />
    </ViewTrackerProvider>
  );
}

function MultiWidgetPage({ pageData, ...props }: MultiWidgetPageProps) {
  const { params = {} } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const { insets } = usePlatformSafeArea();
  usePageStatusBar(hasScanner(pageData), params.screenType);
  useScrollRequests(props.listRef);
  if (!pageData?.slots) {
    return null;
  }

  // A list that doesn't scroll is as high as its slots. Making room for the keyboard would cut it
  // off.
  const hasOwnHeight = props.isGRBottomSheetPage || props.scrollEnabled === false;
  const room = hasOwnHeight ? undefined : keyboardRoom(params, insets);
  const list = (
    <PageList
      {...props}
      page={pageData}
      slots={listedSlots(pageData)}
      isBottomBar={params.isBottomBar}
    />
  );
  return (
    <PageBoundary page={pageData} params={params}>
      {room ? <KeyboardAvoidingWrapper {...room}>{list}</KeyboardAvoidingWrapper> : list}
      <BottomBarSlot screenType={params.screenType} />
    </PageBoundary>
  );
}

interface BoundaryProps extends PropsWithChildren {
  page: PageResponse;
  params: Partial<PageRouteParams>;
}

/** Shows an error if the page can't be drawn. The next answer is drawn again. */
export function PageBoundary({ children, ...failed }: BoundaryProps) {
  return (
    <ErrorBoundary resetKey={failed.page} fallback={<FailedPage {...failed} />}>
      {children}
    </ErrorBoundary>
  );
}

/**
 * Draws the content that a widget has put into the bottom bar, of which the whole app has only one.
 * Only the outermost page of the focused screen draws it. Otherwise a form in the bar would also
 * run in hidden copies.
 */
export function BottomBarSlot({ screenType }: { screenType?: string }) {
  const isNested = use(NestedPageContext);
  const isFocused = useIsFocused();
  const { insets } = usePlatformSafeArea();
  if (isNested || !isFocused) {
    return null;
  }
  return (
    <View style={screenType === ScreenType.BottomSheet && { bottom: insets.bottom }}>
      <ContentComponent />
    </View>
  );
}

/**
 * Sets the theme of the system's status bar for the focused page. Behind a sheet, the theme of the
 * page below stays.
 */
export function usePageStatusBar(isCamera: boolean, screenType?: string): void {
  const isNested = use(NestedPageContext);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (isFocused && !isNested && screenType !== ScreenType.BottomSheet) {
      SystemBarManager.setStatusBarTheme(!isCamera);
    }
  }, [isFocused, isNested, isCamera, screenType]);
}

/** Scrolls the list of the focused page when a widget requests it, once for each request. */
function useScrollRequests(listRef?: RefObject<FlatList<Slot> | null>): void {
  const navigation = useNavigation();
  const request = useSelector(selectOffsetVirtualizedList);
  // A request from before this page opened was meant for another page, which could not scroll.
  const [earlierRequest] = useState(request);

  useEffect(() => {
    const list = listRef?.current;
    if (request && request !== earlierRequest && list && navigation.isFocused()) {
      list.scrollToOffset({ offset: request.offset, animated: true });
      dispatch(offsetVirtualizedList(undefined));
    }
  }, [request, earlierRequest, listRef, navigation]);
}
