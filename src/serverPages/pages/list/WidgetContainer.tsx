import { useIsFocused } from '@react-navigation/native';
import {
  createElement,
  memo,
  use,
  useEffect,
  useEffectEvent,
  useId,
  type PropsWithChildren,
} from 'react';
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
  /** Changes when the data of the widget has changed. */
  dataId?: string;
  layoutParams?: SlotLayoutParams;
  /** When the app received the page on screen, in epoch milliseconds. */
  lastUpdatedAt?: number;
  onLayoutWidgetItem?: (event: LayoutChangeEvent) => void;
  useAnimatedWidgetMapper?: boolean;
}

/**
 * Draws a widget from the server. All widgets are drawn here. The widget is rendered again only if
 * `dataId` changes, and changes of other props are ignored. So after another fetch, only the
 * widgets with new data are rendered.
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
  // Only the view knows the type of its data.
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
  /** When the app received the page on screen, in epoch milliseconds. */
  lastUpdatedAt?: number;
}

/** Draws the widget of a slot. */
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
 * Draws its children in the bottom bar while the screen is focused. The bar is only updated when
 * `version` changes.
 */
function BottomBarWidget({
  layoutParams,
  version,
  children,
}: BottomBarProps & { version?: string }) {
  const { setComponent, setProps } = useContentControl();
  const isFocused = useIsFocused();
  const id = useId();
  // The bar is drawn outside of the page, so it has to be given the page's context.
  const beginWork = use(PageWorkContext);
  const showBar = useEffectEvent(() => {
    // The slot always gets the same component. A new one would forget what the user has typed.
    const remove = setComponent(Children);
    const bar = (
      <PageWorkContext key={id} value={beginWork}>
        <BottomBar layoutParams={layoutParams}>{children}</BottomBar>
      </PageWorkContext>
    );
    setProps({ children: bar });
    return () => {
      remove();
      setProps();
    };
  });
  useEffect(() => (isFocused ? showBar() : undefined), [isFocused, version]);
  return null;
}

const Children = ({ children }: PropsWithChildren) => children;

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
