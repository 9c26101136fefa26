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
  /** A fetch of this page is under way. */
  isLoading?: boolean;
  onRefresh?: () => void;
  /** Epoch milliseconds of the page copy on screen. */
  updatedAt?: number;
  /** Scroll requests of widgets reach only a page whose caller gives one. */
  listRef?: RefObject<FlatList<Slot> | null>;
  /** The list may not scroll for now, and keeps all that its widgets hold. */
  isHeldStill?: boolean;
  /** Leaves no room for the bottom tabs or the edge of the screen. */
  ignoreBottombarSpace?: boolean;
  /** The page is what a bottom sheet scrolls: a pull at its top moves the sheet. */
  isGRBottomSheetPage?: boolean;
  /** Scrolls the slots in place of the toolkit's own list. */
  List?: typeof FlatList;
}

/** The plain page: its slots from top to bottom, between its title and its footer. */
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

  // A list that doesn't scroll is as high as its slots, which such a room would cut.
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

/** A page that can't be drawn gives way to a message, until its next answer. */
export function PageBoundary({ children, ...failed }: BoundaryProps) {
  return (
    <ErrorBoundary resetKey={failed.page} fallback={<FailedPage {...failed} />}>
      {children}
    </ErrorBoundary>
  );
}

/**
 * Where a page shows what its widgets put into the app's one bottom bar. Only the outermost page of
 * the screen in front draws it: hidden copies would run forms of their own.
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

/** Fits the system's status bar to the page in front. A sheet leaves it to the page below. */
export function usePageStatusBar(isCamera: boolean, screenType?: string): void {
  const isNested = use(NestedPageContext);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (isFocused && !isNested && screenType !== ScreenType.BottomSheet) {
      SystemBarManager.setStatusBarTheme(!isCamera);
    }
  }, [isFocused, isNested, isCamera, screenType]);
}

/** Scrolls the list where a widget of the page in front wants it, once for each request. */
function useScrollRequests(listRef?: RefObject<FlatList<Slot> | null>): void {
  const navigation = useNavigation();
  const request = useSelector(selectOffsetVirtualizedList);
  // Left over from a page that could not scroll.
  const [earlierRequest] = useState(request);

  useEffect(() => {
    const list = listRef?.current;
    if (request && request !== earlierRequest && list && navigation.isFocused()) {
      list.scrollToOffset({ offset: request.offset, animated: true });
      dispatch(offsetVirtualizedList(undefined));
    }
  }, [request, earlierRequest, listRef, navigation]);
}
