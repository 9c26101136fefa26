/*
 * Draws the two forms of a receipt: the strip, and the whole receipt with its widgets below.
 * Neither keeps state of its own; position and opacity come in as animated values, and presses,
 * drags and measured heights go back through callbacks. While both are mounted they overlap, with
 * the strip on top, so the strip must let touches through until it is shown. The optional collapse
 * callback also tells the whole receipt whether it has to cover the page.
 */
import type { ReactNode } from 'react';
import {
  Animated,
  Pressable,
  StyleSheet,
  View,
  type GestureResponderHandlers,
  type LayoutChangeEvent,
} from 'react-native';
import { NavBackIcon } from '@/designsystem/icons/Icon';
import { dragSubstitute } from '@/designsystem/layout/dragSubstitute';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { Action } from '@/network/wire/action';
import type { ReceiptBarData } from '@/network/wire/receipt';
import type { Widget } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';
import type { ShareView } from '@/serverPages/sharing/useShareView';
import { Paper, PaymentDetails, ReceiptWidget } from './ReceiptWidget';

interface HeaderProps {
  opacity: Animated.AnimatedInterpolation<number>;
  translateY: Animated.AnimatedInterpolation<number>;
  panHandlers?: GestureResponderHandlers;
  /**
   * Reports the laid-out size, from which the caller works out where the slots below begin.
   */
  onLayout?: (event: LayoutChangeEvent) => void;
  onBackPress: () => void;
}

interface CollapsedProps extends HeaderProps {
  widget: NonNullable<ReceiptBarData['collapsedWidget']>;
  /** Whether the strip can be seen and used. Otherwise it is only drawn to measure its height. */
  isShown: boolean;
  onExpandInitiated: () => void;
}

/** The strip at the top of the page to which a receipt shrinks. */
export function TransactionCollapsedHeader({
  widget,
  isShown,
  opacity,
  translateY,
  panHandlers,
  onLayout,
  onBackPress,
  onExpandInitiated,
}: CollapsedProps) {
  // The strip has room for one payment, so only the first component is drawn. It may be missing;
  // the spread further down then passes no props.
  const [payment] = listOf(widget.data?.renderableComponents);
  return (
    <Animated.View
      {...panHandlers}
      aria-hidden={!isShown}
      style={[
        styles.strip,
        !isShown && styles.untouchable,
        { opacity, transform: [{ translateY }] },
      ]}
      onLayout={onLayout}
    >
      <Paper edge="RECEIPT_COLLAPSED" />
      <BackChevron color={tesselPalette.black} onPress={onBackPress} />
      <Pressable
        role="button"
        aria-expanded={false}
        accessibilityHint="Shows the whole receipt"
        style={styles.payment}
        onPress={onExpandInitiated}
      >
        <ErrorBoundary resetKey={payment}>
          <PaymentDetails {...payment?.value} />
        </ErrorBoundary>
      </Pressable>
    </Animated.View>
  );
}

interface ExpandedProps extends HeaderProps {
  /**
   * Both the receipt and its shared copy are drawn from this widget's components.
   */
  widget: NonNullable<ReceiptBarData['expandedWidget']>;
  /** The minimum height. */
  height: number;
  /**
   * Shrinks the receipt. If given, the receipt covers the whole page, so that nothing below shows.
   */
  onCollapseInitiated?: () => void;
  /**
   * A plain animated value rather than an interpolation, since it springs on its own and doesn't
   * follow the fade.
   */
  scale: Animated.Value;
  /** The version of the widgets below the receipt. */
  widgetId: string;
  share: ShareView;
}

/** The whole receipt, with a hidden copy of which a picture is taken when the user shares it. */
export function TransactionExpandedHeader({
  widget,
  height,
  opacity,
  translateY,
  scale,
  widgetId,
  share,
  panHandlers,
  onLayout,
  onBackPress,
  onCollapseInitiated,
}: ExpandedProps) {
  // Widgets nest one level deep here: subWidget is drawn below the receipt, and the subWidget in
  // its data below that one. Any deeper level isn't drawn by this component.
  const { renderableComponents, subWidget } = widget.data ?? {};

  // An action without a shareContext is ignored here. Otherwise the whole context is handed on,
  // including the shareType that tells a picture from a plain share.
  function onShareClicked({ params }: Action) {
    const shareContext = params?.dataAction?.shareContext;
    if (shareContext) {
      share.startSharing(shareContext);
    }
  }
  // Handed over as a function, so the copy is built only when it is called. It gets no scale and
  // no share callback, and it is placed beside the animated view, so the fade and the movement of
  // the receipt don't affect the picture.
  const renderReceiptScreenshot = () => (
    <View style={styles.screenshot}>
      <ReceiptWidget renderableComponents={renderableComponents} isScreenshotMode />
    </View>
  );
  return (
    <>
      <Animated.View
        {...panHandlers}
        style={[
          styles.whole,
          onCollapseInitiated && styles.toFoot,
          { minHeight: height, opacity, transform: [{ translateY }] },
        ]}
        onLayout={onLayout}
      >
        {onCollapseInitiated && <View aria-hidden style={styles.ground} />}
        <View style={styles.top}>
          <BackChevron color={tesselPalette.white} onPress={onBackPress} />
          {onCollapseInitiated && (
            <View
              {...dragSubstitute(onCollapseInitiated)}
              aria-label="Show the details"
              style={styles.besideArrow}
            />
          )}
        </View>
        <ReceiptWidget {...{ renderableComponents, scale, onShareClicked }} />
        <View style={styles.below}>
          <SubWidget
            widget={subWidget}
            widgetId={widgetId}
            isApart={subWidget?.type === 'RICH_CAROUSEL' && Boolean(subWidget.data?.subWidget)}
          />
          <SubWidget widget={subWidget?.data?.subWidget} widgetId={widgetId} />
        </View>
      </Animated.View>
      {share.shareCustomView(renderReceiptScreenshot)}
    </>
  );
}

/**
 * The props of one widget below the receipt; a missing widget is allowed and draws nothing.
 */
interface SubWidgetProps {
  widget?: Widget;
  widgetId: string;
  /**
   * Adds a margin of 48 above the widget. It is set for a RICH_CAROUSEL that has another widget
   * nested in it.
   */
  isApart?: boolean;
}

/**
 * Each widget gets its own error boundary, so one that fails to draw leaves the other and the
 * receipt in place. The widget is also the reset key, so a new one gets a fresh attempt.
 */
function SubWidget({ widget, widgetId, isApart }: SubWidgetProps): ReactNode {
  return widget ? (
    <View style={[styles.subWidget, isApart && styles.apart]}>
      <ErrorBoundary resetKey={widget}>
        <WidgetContainer widget={widget} dataId={widgetId} />
      </ErrorBoundary>
    </View>
  ) : null;
}

/**
 * The icon is 36 wide and hitSlop adds 8 on each side, so the area that reacts is 52 by 52. The
 * colour is passed in because the strip is light and the whole receipt is dark.
 */
function BackChevron({ color, onPress }: { color: string; onPress: () => void }) {
  return (
    <Pressable role="button" aria-label="Back" hitSlop={8} onPress={onPress}>
      <NavBackIcon width={36} height={36} fill={color} />
    </Pressable>
  );
}

/**
 * Both forms are positioned absolutely, so they take no space in the page and the caller has to
 * push the slots down itself. The strip's zIndex of 10 beats the receipt's 1, which is why an
 * unseen strip needs pointerEvents 'none': it would otherwise catch the taps meant for the
 * receipt's back arrow.
 */
const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    top: 0,
    width: '100%',
    zIndex: 10,
    flexDirection: 'row',
    paddingTop: 70,
    paddingBottom: 36,
    paddingHorizontal: 16,
  },
  untouchable: { pointerEvents: 'none' },
  payment: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  whole: {
    position: 'absolute',
    top: 0,
    width: '100%',
    zIndex: 1,
    paddingTop: 46,
    paddingBottom: 10,
    backgroundColor: tesselPalette.color_secondary_500,
  },
  // Continues the background below the receipt, whose lower edge would show while it moves up.
  ground: {
    position: 'absolute',
    top: '100%',
    width: '100%',
    height: '50%',
    backgroundColor: tesselPalette.color_secondary_500,
  },
  toFoot: { bottom: 0 },
  top: { flexDirection: 'row', margin: 16 },
  besideArrow: { flex: 1 },
  below: { flexGrow: 1, justifyContent: 'center' },
  subWidget: { width: '100%', alignItems: 'center' },
  apart: { marginTop: 48 },
  screenshot: { width: 500, padding: 50, backgroundColor: tesselPalette.color_secondary_500 },
});
