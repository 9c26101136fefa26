/*
 * Draws a receipt that covers the page's slots and, if the page has a strip, shrinks to it after a
 * delay, a drag or a press. One reducer holds the shape of the receipt; the timer, the drags, the
 * presses, sharing and the end of a fade only send events to it. The shape then decides whether
 * the large header is mounted, whether the list may scroll and which fade runs. Both headers read
 * the same animated progress, 0 for the open receipt and 1 for the strip, so they stay in step.
 */
import { useEffect, useReducer, useRef, useState } from 'react';
import {
  Animated,
  PanResponder,
  StyleSheet,
  View,
  type FlatList,
  type LayoutChangeEvent,
} from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { number } from '@/designsystem/styles/styleReaders';
import { canGoBack, goBack, navigateToHomepage } from '@/navigation/navigationService';
import type { Slot } from '@/network/wire/page';
import type { ReceiptBarData } from '@/network/wire/receipt';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { WrappedMultiWidgetPage } from '@/serverPages/pages/list/MultiWidgetPage';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import { showsTransaction } from '@/serverPages/pages/root/usePageBackKey';
import { useShareView } from '@/serverPages/sharing/useShareView';
import {
  isFading,
  mayScroll,
  openReceipt,
  receiptReducer,
  targetsOf,
  type ReceiptEvent,
  type ReceiptState,
} from './receiptShape';
import { PAPER_EDGE } from './ReceiptWidget';
import { TransactionCollapsedHeader, TransactionExpandedHeader } from './TransactionHeaders';

/** The receipt over the page's own slots, which scroll once it has shrunk to a strip. */
export function TransactionDetailView({ page, url, ...list }: PageLayoutProps) {
  const { layoutParams, navigationBar, pageHash = '' } = page.pageData ?? {};
  const bar = (navigationBar?.data ?? {}) as ReceiptBarData;
  const { collapsedWidget, expandedWidget } = bar;

  const share = useShareView();
  const [receipt, change] = useReducer(receiptReducer, openReceipt);
  const { progress, scale } = useHeaderTransition(receipt, change);
  useAutoCollapseTimer(collapsedWidget, change);
  useHoldWhileSharing(share.isReadyToShareView, change);
  const canScroll = mayScroll(receipt.shape);
  const listRef = useListAtTop(!canScroll);

  // A guess until the strip has been laid out. The strip is mounted from the start, though unseen,
  // so its real height is known before the receipt shrinks.
  const [collapsedHeight, setCollapsedHeight] = useState(180);
  // With no headerHeight and an unmeasured strip this gives 550 + 180 = 730. It is a minimum, and
  // the first guess for measuredHeight.
  const expandedHeight = (number(layoutParams?.headerHeight) ?? 550) + collapsedHeight;
  const [measuredHeight, setMeasuredHeight] = useState(expandedHeight);

  // Without both widgets the page has no receipt, only its slots.
  const hasReceipt = Boolean(collapsedWidget ?? expandedWidget);
  // With a strip, the slots start just below it even while the receipt covers them, so they don't
  // jump when it fades. Without one, they start below the whole receipt at its measured height,
  // and with no receipt at the top of the page.
  const slotsStart = collapsedWidget ? collapsedHeight : hasReceipt ? measuredHeight : 0;

  const onBackPress = useBackPress(bar.closeButton, url);
  // Created once, so that a render in the middle of a drag doesn't replace the responder that is
  // following the finger. The closures can't go stale, because a reducer's dispatch function never
  // changes.
  const [drags] = useState(() => ({
    up: detectDrag(
      ({ dy }) => dy < -DRAG_START,
      () => change('COLLAPSE'),
    ),
    down: detectDrag(
      ({ dy }) => dy > DRAG_START,
      () => change('EXPAND'),
    ),
  }));
  // Goes to both the receipt and the slots, so that a drag up works wherever it starts. Once the
  // list may scroll it is undefined, or it would compete with the list for the same movement.
  const dragUp = collapsedWidget && !canScroll ? drags.up : undefined;
  const between = (expanded: number, collapsed: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [expanded, collapsed] });

  return (
    <View style={styles.page}>
      {collapsedWidget ? (
        <TransactionCollapsedHeader
          widget={collapsedWidget}
          isShown={canScroll}
          opacity={between(0, 1)}
          translateY={between(COLLAPSED_HEADER_ANIMATION_OFFSET, 0)}
          panHandlers={drags.down}
          onLayout={({ nativeEvent }) => setCollapsedHeight(nativeEvent.layout.height - PAPER_EDGE)}
          onBackPress={onBackPress}
          onExpandInitiated={() => change('EXPAND')}
        />
      ) : null}
      {expandedWidget && !canScroll ? (
        <TransactionExpandedHeader
          widget={expandedWidget}
          height={expandedHeight}
          opacity={between(1, 0)}
          translateY={between(0, -collapsedHeight)}
          scale={scale}
          widgetId={pageHash}
          share={share}
          panHandlers={dragUp}
          onLayout={
            collapsedWidget
              ? undefined
              : ({ nativeEvent }: LayoutChangeEvent) => setMeasuredHeight(nativeEvent.layout.height)
          }
          onBackPress={onBackPress}
          onCollapseInitiated={collapsedWidget ? () => change('COLLAPSE') : undefined}
        />
      ) : null}
      <View {...dragUp} style={[styles.slots, { marginTop: slotsStart }]}>
        <WrappedMultiWidgetPage
          {...list}
          pageData={page}
          listRef={listRef}
          scrollEnabled
          isHeldStill={hasReceipt && !canScroll}
        />
      </View>
    </View>
  );
}

/** How far below its final place the strip starts to fade in. */
export const COLLAPSED_HEADER_ANIMATION_OFFSET = 100;

type Change = (event: ReceiptEvent) => void;

/** Fades the receipt out and the strip in, or the reverse. */
function useHeaderTransition({ shape, animationDuration }: ReceiptState, change: Change) {
  // Kept in state so that the values outlive each render. They start at the open receipt, progress
  // 0 and scale 1, so nothing moves when the page appears.
  const [values] = useState(() => ({
    progress: new Animated.Value(0),
    scale: new Animated.Value(1),
  }));

  useEffect(() => {
    if (!isFading(shape)) {
      return undefined;
    }
    const { progress, scale } = targetsOf(shape);
    const driver = { useNativeDriver: nativeDriver };
    const fade = Animated.timing(values.progress, {
      toValue: progress,
      duration: animationDuration,
      ...driver,
    });
    // A stopped fade ends with finished set to false. FADED is therefore sent only by a fade that
    // reached its target, not by one that a new shape has interrupted.
    fade.start(({ finished }) => finished && change('FADED'));
    Animated.spring(values.scale, { toValue: scale, ...driver }).start();
    // Progress keeps the value at which the fade stops, so a receipt that is dragged up while it
    // opens turns round from there without a jump.
    return () => fade.stop();
  }, [shape, animationDuration, values, change]);

  return values;
}

/** How long the receipt covers the page before it shrinks to a strip, in milliseconds. */
const SHOWN_IN_FULL = 7000;

/**
 * Starts once for each collapsedWidget object, not each time the receipt opens, so a receipt that
 * is opened again after the timer has fired stays open. Without a strip there is nothing to shrink
 * to, and no timer starts.
 */
function useAutoCollapseTimer(
  collapsedWidget: ReceiptBarData['collapsedWidget'],
  change: Change,
): void {
  useEffect(() => {
    if (!collapsedWidget) {
      return undefined;
    }
    const timer = setTimeout(() => change('COLLAPSE'), SHOWN_IN_FULL);
    return () => clearTimeout(timer);
  }, [collapsedWidget, change]);
}

/**
 * Sends HOLD when sharing starts and RELEASE from the cleanup, so each HOLD is paired with a
 * RELEASE even if the page closes meanwhile. The timer itself isn't paused and may send COLLAPSE
 * in between.
 */
function useHoldWhileSharing(isSharing: boolean, change: Change): void {
  useEffect(() => {
    if (!isSharing) {
      return undefined;
    }
    change('HOLD');
    return () => change('RELEASE');
  }, [isSharing, change]);
}

/** Scrolls the list to its top whenever the receipt covers it. */
function useListAtTop(isBehindReceipt: boolean) {
  const listRef = useRef<FlatList<Slot>>(null);
  useEffect(() => {
    if (isBehindReceipt) {
      listRef.current?.scrollToOffset({ offset: 0, animated: true });
    }
  }, [isBehindReceipt]);
  return listRef;
}

/** Handles both back arrows. A receipt that a notification has opened can be the only open page. */
function useBackPress(closeButton: ReceiptBarData['closeButton'], url: string): () => void {
  const tap = useTapAction();
  return () => {
    // The order matters: an action sent with the page wins even if there is a page to go back to.
    // With no action and no page below, only a transaction's url leads home; for other urls the
    // press does nothing.
    if (closeButton?.action) {
      tap(closeButton.action);
    } else if (canGoBack()) {
      goBack();
    } else if (showsTransaction(url)) {
      navigateToHomepage(true);
    }
  };
}

/**
 * In points, and the comparison is strict: a travel of 5 is still a tap, while 6 is a drag.
 */
const DRAG_START = 5;

/** Reacts only to drags, so that taps reach the buttons of the receipt. */
function detectDrag(isDrag: (travel: { dy: number }) => boolean, onDrag: () => void) {
  return PanResponder.create({
    // Asks for the touch only on a move, never when the finger goes down. After that, every
    // further move calls onDrag, so one drag can send the same event many times.
    onMoveShouldSetPanResponder: (_, travel) => isDrag(travel),
    onPanResponderMove: onDrag,
  }).panHandlers;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  slots: { flex: 1 },
});
