import { useIsFocused } from '@react-navigation/native';
import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { useEffect, useEffectEvent, useLayoutEffect, useState, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { firstRowsAtOnce } from '@/designsystem/layout/firstRowsAtOnce';
import { WhileSized } from '@/designsystem/layout/WhileSized';
import { LOADER_TYPES, LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { createSignal } from '@/native/signal';
import type { Widget } from '@/network/wire/widget';
import { ScrollingContext } from '@/serverPages/pages/list/GrowingList';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';
import type { HistoryResults } from '../page/historySearch';
import { historyContent, type HistoryContent, type HistoryItem } from './historyContent';
import { HistoryPlaceholder } from './HistoryPlaceholder';
import type { HistoryRow } from './HistoryRow';
import type { LedgerList } from './ledgerList';
import { ROWS_AHEAD } from './storedPayments';
import { HistoryCardProvider, RenderTransactionCard } from './TransactionHistoryCard';
import { useLedgerList } from './useLedgerList';

export type HistoryScroller = FlashListRef<HistoryItem>;

interface Props extends Pick<
  FlashListProps<HistoryItem>,
  'ListHeaderComponent' | 'contentContainerStyle' | 'refreshControl'
> {
  dataId?: string;
  /** "BILLS" for a history with only recharges. */
  source?: string;
  /** The results of a search. They replace the whole list, and have no header and no footer. */
  results?: HistoryResults;
  footerWidget?: Widget;
  /** Receives whether the whole list is empty, first on mounting and then after each change. */
  handleEmptyStateChange: (isEmpty: boolean) => void;
  scroller: RefObject<HistoryScroller | null>;
}

/**
 * The user's payments, or the results of a search. The list is the scroll area of its page, so all
 * other widgets are in its header and footer.
 */
export function TransactionHistory({
  dataId,
  source,
  results,
  footerWidget,
  handleEmptyStateChange,
  ListHeaderComponent,
  scroller,
  ...scrolling
}: Props) {
  const { list, view, isOnline } = useLedgerList(source, dataId);
  useResults(list, results);
  const { items, placeholder, foot } = historyContent(view, isOnline, results);
  const { put, readMore } = results ?? list;
  const { hasMoreStored } = results ?? view;
  const [scrolled] = useState(createSignal<void>);
  const [isAtTop, setAtTop] = useState(true);
  const [isAtEnd, setAtEnd] = useState(false);

  const isEmpty = view.rows.length === 0;
  const tellIfEmpty = useEffectEvent(handleEmptyStateChange);
  useEffect(() => tellIfEmpty(isEmpty), [isEmpty]);

  const updatePosition = () => {
    scrolled.send();
    const position = scroller.current && scrollPositionOf(scroller.current);
    if (!position) {
      return;
    }
    const isEndNear = position.heightsBelow < END_THRESHOLD;
    setAtTop(position.isAtTop);
    setAtEnd(isEndNear);
    if (position.heightsBelow < READ_AHEAD && hasMoreStored) {
      readMore(ROWS_AHEAD);
    }
    list.setInView(isEndNear ? 'END' : paymentAt(items, position.lowest), results);
  };

  return (
    <HistoryCardProvider onChange={put}>
      <ScrollingContext value={scrolled.listen}>
        <WhileSized>
          <FlashList
            {...scrolling}
            // Each search starts at the top.
            key={results ? `search ${results.id}` : 'all'}
            ref={scroller}
            data={items}
            keyExtractor={keyOf}
            getItemType={typeOf}
            renderItem={renderItem}
            ListHeaderComponent={results ? <View /> : ListHeaderComponent}
            ListHeaderComponentStyle={styles.header}
            ListEmptyComponent={<HistoryPlaceholder kind={placeholder} source={source} />}
            ListFooterComponent={
              <Foot kind={foot} isInView={isAtEnd} widget={footerWidget} dataId={dataId} />
            }
            onScroll={updatePosition}
            onCommitLayoutEffect={updatePosition}
            drawDistance={DRAW_DISTANCE}
            overrideProps={firstRowsAtOnce}
            // If the user has scrolled down, the rows must not move when a payment is added above.
            // At the top, the new payment should be visible.
            maintainVisibleContentPosition={isAtTop || results ? dontKeepPosition : undefined}
            keyboardShouldPersistTaps="handled"
            automaticallyAdjustKeyboardInsets
            showsVerticalScrollIndicator={false}
          />
        </WhileSized>
      </ScrollingContext>
    </HistoryCardProvider>
  );
}

/**
 * Keeps the results of a search up to date while the screen is in front, and makes the list fetch
 * older payments for them.
 */
function useResults(list: LedgerList, results?: HistoryResults): void {
  const isInFront = useIsFocused();
  const follow = results?.follow;
  useEffect(() => (isInFront ? follow?.() : undefined), [follow, isInFront]);

  const beginAtTop = useEffectEvent(() => list.setInView(undefined, results));
  // This must run before the screen is painted, or else "No result to show" would flash up while
  // older payments may still contain results.
  useLayoutEffect(() => beginAtTop(), [results?.id]);
}

/** The list reads more rows if fewer than this many window heights are left below the window. */
const READ_AHEAD = 40;
/** The end counts as in view if it is less than this many window heights below the window. */
const END_THRESHOLD = 0.7;
/** In points. With the default of the library, scrolling fast shows empty areas. */
const DRAW_DISTANCE = 2500;
const dontKeepPosition = { disabled: true };

const keyOf = (item: HistoryItem) => ('title' in item ? item.title : (item.id ?? ''));
const typeOf = (item: HistoryItem) => ('title' in item ? 'MONTH' : 'PAYMENT');
const renderItem = ({ item }: { item: HistoryItem }) => <RenderTransactionCard item={item} />;

/** Returns the scroll position of the list, or undefined while the list has no size. */
function scrollPositionOf(list: HistoryScroller) {
  const { height } = list.getWindowSize();
  if (height === 0) {
    return undefined;
  }
  const top = list.getAbsoluteLastScrollOffset();
  const end = list.getFirstItemOffset() + list.getChildContainerDimensions().height;
  return {
    isAtTop: top <= list.getFirstItemOffset(),
    heightsBelow: (end - top) / height - 1,
    lowest: list.computeVisibleIndices().endIndex,
  };
}

/** Returns the payment at this index, or the next one if the item is the heading of a month. */
function paymentAt(items: readonly HistoryItem[], index: number): HistoryRow | undefined {
  const item = items[index];
  return item && 'title' in item ? paymentAt(items, index + 1) : item;
}

interface FootProps {
  kind: HistoryContent['foot'];
  isInView: boolean;
  widget?: Widget;
  dataId?: string;
}

function Foot({ kind, isInView, widget, dataId = '' }: FootProps) {
  return (
    <View style={styles.foot}>
      {/* The loader is only rendered in view, because its animation would slow down scrolling. */}
      {kind === 'LOADER' && isInView && <LottiePageLoader type={LOADER_TYPES.PAGINATION_LOADER} />}
      {kind === 'FOOTER' && widget && <WidgetContainer widget={widget} dataId={dataId} />}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingBottom: 12 },
  foot: { minHeight: 90, marginBottom: 20 },
});
