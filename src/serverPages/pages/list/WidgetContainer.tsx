import { useIsFocused } from '@react-navigation/native';
import { createElement, memo, use, useEffect, useEffectEvent, type PropsWithChildren } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { useContentControl } from '@/designsystem/layout/contentSlot';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { SlotLayoutParams, Slot } from '@/network/wire/page';
import type { Widget } from '@/network/wire/widget';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { WhenLoaded } from '@/platform/ui/lazyView';
import { PageWorkContext } from '../fetch/pageWork';
import { AnimatedWidgetMapper, WidgetMapper } from '../widgetViews';
import { CollapsibleWidget } from './CollapsibleWidget';

interface WidgetContainerProps {
  widget: Widget;
  /** Version of the widget's data. */
  dataId?: string;
  layoutParams?: SlotLayoutParams;
  /** Epoch milliseconds of the page copy on screen. */
  lastUpdatedAt?: number;
  onLayoutWidgetItem?: (event: LayoutChangeEvent) => void;
  useAnimatedWidgetMapper?: boolean;
}

/**
 * The one place where a server's widget becomes a view. It is drawn again only when `dataId`
 * changes, whatever else does: a page that is fetched again costs no more than its new widgets.
 */
export const WidgetContainer = memo(DrawnWidget, (drawn, next) => drawn.dataId === next.dataId);

function DrawnWidget({
  widget,
  dataId,
  layoutParams,
  lastUpdatedAt,
  onLayoutWidgetItem,
  useAnimatedWidgetMapper,
}: WidgetContainerProps) {
  const { type, viewType, data, tracking, header } = widget;
  const mapper = useAnimatedWidgetMapper ? AnimatedWidgetMapper : WidgetMapper;
  const WidgetView = data ? mapper(type, viewType) : undefined;
  // What the view reads is between it and the server.
  const widgetData = data as never;
  const props = { widgetData, dataId, tracking, lastUpdatedAt };

  if (layoutParams?.inBottomBar) {
    return (
      <>
        {WidgetView && header?.value ? <CollapsibleWidget header={header.value} /> : null}
        <BottomBarWidget layoutParams={layoutParams} version={dataId}>
          {WidgetView && createElement(WidgetView, props)}
        </BottomBarWidget>
      </>
    );
  }
  if (!WidgetView) {
    return null;
  }
  const view = createElement(WidgetView, { ...props, layoutParams, onLayoutWidgetItem });
  return header?.value ? (
    <WhenLoaded views={[WidgetView]}>
      <CollapsibleWidget header={header.value}>{view}</CollapsibleWidget>
    </WhenLoaded>
  ) : (
    <View style={styles.filling}>{view}</View>
  );
}

export interface SlotViewProps {
  slot: Slot;
  /** Epoch milliseconds of the page copy on screen. */
  lastUpdatedAt?: number;
}

/** A slot that holds a widget. */
export function WidgetSlot({
  slot,
  lastUpdatedAt,
  useAnimatedWidgetMapper,
}: SlotViewProps & Pick<WidgetContainerProps, 'useAnimatedWidgetMapper'>) {
  const { widget, dataId, layoutParams } = slot;
  return widget ? (
    <WidgetContainer
      widget={widget}
      dataId={dataId}
      layoutParams={layoutParams}
      lastUpdatedAt={lastUpdatedAt}
      useAnimatedWidgetMapper={useAnimatedWidgetMapper}
    />
  ) : null;
}

interface BottomBarProps extends PropsWithChildren {
  layoutParams: SlotLayoutParams;
}

/**
 * Draws its children in the bar below the page while the page's screen has the focus. The bar is put
 * up anew when `version` changes.
 */
function BottomBarWidget({
  layoutParams,
  version,
  children,
}: BottomBarProps & { version?: string }) {
  const { setComponent } = useContentControl();
  const isFocused = useIsFocused();
  // The bar is drawn outside of its page, which may be that of a tab.
  const beginWork = use(PageWorkContext);
  const putUp = useEffectEvent(() =>
    setComponent(() => (
      <PageWorkContext value={beginWork}>
        <BottomBar layoutParams={layoutParams}>{children}</BottomBar>
      </PageWorkContext>
    )),
  );
  useEffect(() => (isFocused ? putUp() : undefined), [isFocused, version]);
  return null;
}

function BottomBar({ layoutParams, children }: BottomBarProps) {
  const { insets } = usePlatformSafeArea();
  return (
    <View
      style={[
        styles.bottomBar,
        {
          paddingBottom: isIOS ? insets.bottom : 16,
          backgroundColor: layoutParams.backgroundColor ?? tesselPalette.white,
          elevation: layoutParams.elevation ?? 5,
        },
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  bottomBar: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    alignItems: 'center',
    paddingTop: 16,
    paddingHorizontal: 24,
  },
});
