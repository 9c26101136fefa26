import {
  createContext,
  use,
  useEffect,
  type ComponentType,
  type ReactElement,
  type Ref,
} from 'react';
import {
  Animated,
  FlatList,
  Platform,
  ScrollView,
  StyleSheet,
  View,
  type FlatListProps,
  type ListRenderItemInfo,
  type ScrollViewProps,
  type ViewProps,
} from 'react-native';
import { PullToRefresh } from '@/designsystem/layout/PullToRefresh';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { registerStyle } from '@/designsystem/styles/registerStyle';
import { SlotType, type PageResponse, type Slot } from '@/network/wire/page';
import type { Widget } from '@/network/wire/widget';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { HiddenWhileLoading, lazyView } from '@/platform/ui/lazyView';
import { countFirstSlots } from './firstScreen';
import type { MultiWidgetPageProps } from './MultiWidgetPage';
import { getStyleFromLayoutDetails, pageContentStyle } from './pageListLayout';
import { slotKey, useViewTracker } from './viewTracker';
import { WidgetContainer, WidgetSlot, type SlotViewProps } from './WidgetContainer';

/**
 * `true` inside the list of a page. A page that is drawn there, such as that of a tab, is nested.
 */
export const NestedPageContext = createContext(false);

interface Props
  extends
    Omit<MultiWidgetPageProps, 'pageData' | 'listRef'>,
    Pick<FlatListProps<Slot>, 'onScrollBeginDrag'> {
  page: PageResponse;
  slots: Slot[];
  listRef?: Ref<FlatList<Slot>>;
  /** `onScroll` is an `Animated.event`, which needs an animated list. */
  isAnimated?: boolean;
  /** Shown above the slots. The default is the title of the page. */
  header?: ReactElement;
  mapSlot?: (slot: Slot) => ComponentType<SlotViewProps>;
  isBottomBar?: boolean;
}

/** The scrolling body of a page. When the page is fetched again, its widgets keep their state. */
export function PageList({
  page: { pageData, pageMeta },
  slots,
  header,
  mapSlot = SlotMapper,
  isBottomBar,
  isAnimated,
  isLoading = false,
  onRefresh,
  updatedAt,
  listRef,
  isHeldStill = false,
  ignoreBottombarSpace,
  isGRBottomSheetPage,
  List = isAnimated ? AnimatedFlatList : FlatList,
  ...scrolling
}: Props) {
  const { onViewableItemsChanged, onSlotsChanged } = useViewTracker();
  useEffect(() => onSlotsChanged(slots), [onSlotsChanged, slots]);
  const { insets } = usePlatformSafeArea();
  const { coveredHeight, tabBarPaddingBottom } = useTabBarStyle();
  const isNested = use(NestedPageContext);
  const canRefresh = pageMeta?.refreshPage === true;
  const isStill = scrolling.scrollEnabled === false;

  const firstSlots = countFirstSlots(slots, isAnimated);
  const renderSlot = ({ item }: ListRenderItemInfo<Slot>) => {
    const SlotView = mapSlot(item);
    return <SlotView slot={item} lastUpdatedAt={updatedAt} />;
  };
  const pageWidget = (widget: Widget) => (
    <WidgetContainer widget={widget} dataId={pageData?.pageHash ?? ''} />
  );

  return (
    <NestedPageContext value>
      <HiddenWhileLoading>
        {(isHidden) => (
          <List
            {...scrolling}
            {...(isHeldStill && { scrollEnabled: false })}
            renderScrollComponent={isStill ? passTouches : undefined}
            ref={listRef}
            style={isHidden && styles.hidden}
            // While the page is hidden, only the slots of the first screen have to load.
            data={isHidden ? slots.slice(0, firstSlots) : slots}
            keyExtractor={slotKey}
            renderItem={renderSlot}
            CellRendererComponent={SlotCellRenderer}
            ListHeaderComponent={
              header ?? (pageData?.pageTitleWidget && pageWidget(pageData.pageTitleWidget))
            }
            ListFooterComponent={pageData?.footer && <View>{pageWidget(pageData.footer)}</View>}
            ListFooterComponentStyle={[styles.footer, { flexGrow: footerGrowth(pageData?.footer) }]}
            contentContainerStyle={pageContentStyle(pageData?.layoutParams, {
              insets,
              coveredHeight,
              tabBarPaddingBottom,
              isBottomBar,
              ignoreBottombarSpace,
            })}
            initialNumToRender={firstSlots}
            onViewableItemsChanged={onViewableItemsChanged}
            viewabilityConfig={viewabilityConfig}
            showsVerticalScrollIndicator={false}
            showsHorizontalScrollIndicator={false}
            keyboardShouldPersistTaps={isIOS ? 'handled' : 'always'}
            bounces={canRefresh}
            refreshControl={
              isNested || isStill || isGRBottomSheetPage ? undefined : (
                <PullToRefresh
                  enabled={canRefresh && !isHeldStill}
                  refreshing={isLoading}
                  onRefresh={onRefresh}
                />
              )
            }
          />
        )}
      </HiddenWhileLoading>
    </NestedPageContext>
  );
}

/**
 * Keeps the scroll view of a list with `scrollEnabled={false}` enabled in browsers. Otherwise the
 * list would block the touches that should scroll the view around it.
 */
const passTouches =
  Platform.OS === 'web'
    ? (props: ScrollViewProps) => <ScrollView {...props} scrollEnabled />
    : undefined;

// The library's type for this list loses the type of the items.
const AnimatedFlatList = Animated.FlatList as unknown as typeof FlatList;

/** Few pages have tabs, so their code is only loaded when it is needed. */
const TabsSlot = lazyView<SlotViewProps>(async () => (await import('./TabsSlot')).TabsSlot);

/** Finds the view of a slot. Slots of all other types are only drawn if they have tabs. */
export function SlotMapper({ slotType }: Slot): ComponentType<SlotViewProps> {
  return slotType === SlotType.WIDGET ? WidgetSlot : TabsSlot;
}

const viewabilityConfig = { itemVisiblePercentThreshold: 30 };

/**
 * The `flexGrow` of the footer. It lets the footer fill the space that a short page leaves free.
 */
function footerGrowth(footer: Widget | undefined): number | undefined {
  const { style } = (footer?.data ?? {}) as { style?: { flex?: number } };
  return Number(style?.flex) || undefined;
}

function SlotCellRenderer({ item, style, ...cell }: ViewProps & { item: Slot }) {
  const layout = getStyleFromLayoutDetails(item.layoutParams);
  return <View {...cell} style={[style, layout && registerStyle(layout)]} />;
}

const styles = StyleSheet.create({
  footer: { justifyContent: 'flex-end' },
  hidden: { opacity: 0, pointerEvents: 'none' },
});
