import { useRoute, type RouteProp } from '@react-navigation/native';
import { View } from 'react-native';
import { whenDragged } from '@/designsystem/layout/whenDragged';
import type { PageData } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { listOf } from '@/platform/json';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { PageBoundary, usePageStatusBar } from '../list/MultiWidgetPage';
import { PageList } from '../list/PageList';
import { ViewTrackerProvider } from '../list/viewTracker';
import { WidgetContainer, WidgetSlot, type SlotViewProps } from '../list/WidgetContainer';
import type { PageLayoutProps } from '../pageLayouts';
import {
  AnimatedContentComponent,
  AnimatedContentComponentProvider,
  AnimatedMultiWidgetScrollProvider,
  barHeight,
  useAnimatedMultiWidgetScroll,
} from './pageContexts';

/**
 * A page whose widgets can move with its scrolling and draw a view over the list. The home page is
 * one.
 */
export function AnimatedMultiWidgetPage(props: PageLayoutProps) {
  return (
    <AnimatedMultiWidgetScrollProvider>
      <AnimatedContentComponentProvider>
        <ViewTrackerProvider>
          <AMMultiWidgetPage {...props} />
        </ViewTrackerProvider>
      </AnimatedContentComponentProvider>
    </AnimatedMultiWidgetScrollProvider>
  );
}

function AMMultiWidgetPage({ page, isLoading, onRefresh, updatedAt }: PageLayoutProps) {
  const { params = {} } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const { flatListRef, triggerScrollListeners, triggerScrollBeginDragListeners } =
    useAnimatedMultiWidgetScroll();
  usePageStatusBar(false);
  if (!page.slots) {
    return null;
  }
  return (
    <PageBoundary page={page} params={params}>
      <PageList
        {...{ page, isLoading, onRefresh, updatedAt }}
        {...whenDragged(triggerScrollBeginDragListeners)}
        listRef={flatListRef}
        slots={listOf(page.slots).filter(({ widget }) => widget)}
        mapSlot={() => AnimatedWidgetSlot}
        header={page.pageData?.navigationBar && <NavigationBar {...page.pageData} />}
        isBottomBar={params.isBottomBar}
        isAnimated
        onScroll={triggerScrollListeners}
      />
      <AnimatedContentComponent />
    </PageBoundary>
  );
}

function AnimatedWidgetSlot(props: SlotViewProps) {
  return <WidgetSlot {...props} useAnimatedWidgetMapper />;
}

/** The page's navigation bar, which scrolls with the page. It leaves room for the status bar. */
function NavigationBar({ navigationBar, pageHash = '' }: PageData) {
  const { insets } = usePlatformSafeArea();
  return (
    <View style={{ height: barHeight(insets) }}>
      {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
    </View>
  );
}
