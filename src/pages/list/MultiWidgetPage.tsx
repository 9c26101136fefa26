import { useRoute, type RouteProp } from '@react-navigation/native';
import type { RefObject } from 'react';
import type { FlatList, FlatListProps } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { KeyboardAvoidingWrapper } from '@/designsystem/layout/KeyboardAvoidingWrapper';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import type { Slot } from '@/network/wire/Slot';
import { listOf } from '@/platform/json/listOf';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';
import { lazyView } from '@/platform/view/lazyView';
import { ViewTrackerProvider } from '../viewTracker/ViewTrackerProvider';
import { BottomBarSlot } from './BottomBarSlot';
import { PageList } from './PageList';
import { keyboardRoom } from './pageListLayout';
import { usePageStatusBar } from './usePageStatusBar';
import { useScrollRequests } from './useScrollRequests';
import { WidgetTypeV4 } from './WidgetTypeV4';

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
  /** Leaves no room for the bottom tabs or the edge of the screen. */
  ignoreBottombarSpace?: boolean;
  /** The page is what a bottom sheet scrolls. */
  isGRBottomSheetPage?: boolean;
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

  const room = props.isGRBottomSheetPage ? undefined : keyboardRoom(params, insets);
  const list = (
    <PageList
      {...props}
      page={pageData}
      slots={listedSlots(pageData)}
      isBottomBar={params.isBottomBar}
    />
  );
  return (
    <ErrorBoundary resetKey={pageData} fallback={<FailedPage page={pageData} params={params} />}>
      {room ? <KeyboardAvoidingWrapper {...room}>{list}</KeyboardAvoidingWrapper> : list}
      <BottomBarSlot screenType={params.screenType} />
    </ErrorBoundary>
  );
}

const hasScanner = (page?: PageResponse) => listOf(page?.slots).some(isScanner);

/** The camera is drawn by the layout of its page, never in the list. */
const listedSlots = (page: PageResponse) => listOf(page.slots).filter((slot) => !isScanner(slot));

function isScanner({ widget }: Slot): boolean {
  return widget?.type === WidgetTypeV4.QRCODE_SCANNER_WIDGET;
}
