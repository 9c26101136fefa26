import { createElement, memo } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import type { SlotLayoutParams } from '@/network/wire/LayoutParams';
import type { Widget } from '@/network/wire/Widget';
import { WhenLoaded } from '@/platform/view/lazyView';
import { BottomBarWidget } from './BottomBarWidget';
import { CollapsibleWidget } from './CollapsibleWidget';
import { AnimatedWidgetMapper, WidgetMapper } from './WidgetMapper';

export interface WidgetContainerProps {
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
    <WhenLoaded view={WidgetView}>
      <CollapsibleWidget header={header.value}>{view}</CollapsibleWidget>
    </WhenLoaded>
  ) : (
    <View style={styles.filling}>{view}</View>
  );
}

const styles = StyleSheet.create({ filling: { flex: 1 } });
