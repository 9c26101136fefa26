import { useIsFocused } from '@react-navigation/native';
import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { useEffect, useEffectEvent, useLayoutEffect, useState, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { WhileSized } from '@/designsystem/layout/WhileSized';
import { LOADER_TYPES, LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { createSignal } from '@/native/signal';
import type { Widget } from '@/network/wire/widget';
import { ScrollingContext } from '@/serverPages/pages/list/GrowingList';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';
import type { HistoryResults } from '../page/historySearch';
import { historyContent, type HistoryContent, type HistoryItem } from './historyContent';
import type { HistoryRow } from './HistoryRow';
import type { LedgerList } from './ledgerList';
import { NothingListed } from './NothingListed';
import { ROWS_AHEAD } from './storedPayments';
import { HistoryCardProvider, RenderTransactionCard } from './TransactionHistoryCard';
import { useLedgerList } from './useLedgerList';

export type HistoryScroller = FlashListRef<HistoryItem>;

interface Props extends Pick<
  FlashListProps<HistoryItem>,
  'ListHeaderComponent' | 'contentContainerStyle' | 'refreshControl'
> {
  dataId?: string;
  /** Recharges alone with "BILLS". */
  source?: string;
  /** What was found stands in place of the whole list, without header and footer. */
  results?: HistoryResults;
  footerWidget?: Widget;
  /** Told whether the whole list has no rows. */
  handleEmptyStateChange: (isEmpty: boolean) => void;
  scroller: RefObject<HistoryScroller | null>;
}

/** The user's payments, or those that were found, in the one scroll area of a page. */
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
  const { list, view } = useLedgerList(source, dataId);
  useResults(list, results);
  const { items, instead, foot } = historyContent(view, results);
  const { put, readOn } = results ?? list;
  const { hasMoreStored } = results ?? view;
  const [scrolled] = useState(createSignal<void>);
  const [isAtTop, setAtTop] = useState(true);
  const [isAtEnd, setAtEnd] = useState(false);

  const isEmpty = view.rows.length === 0;
  const tellIfEmpty = useEffectEvent(handleEmptyStateChange);
  useEffect(() => tellIfEmpty(isEmpty), [isEmpty]);

  const look = () => {
    scrolled.send();
    const place = scroller.current && placeIn(scroller.current);
    if (!place) {
      return;
    }
    const isEndNear = place.lengthsBelow < END_THRESHOLD;
    setAtTop(place.isAtTop);
    setAtEnd(isEndNear);
    if (place.lengthsBelow < READ_AHEAD && hasMoreStored) {
      readOn(ROWS_AHEAD);
    }
    list.lookAt(isEndNear ? 'END' : paymentAt(items, place.lowest), results);
  };

  return (
    <HistoryCardProvider onChange={put}>
      <ScrollingContext value={scrolled.listen}>
        <WhileSized>
          <FlashList
            {...scrolling}
            // Each begins at its own top.
            key={results ? `search ${results.id}` : 'all'}
            ref={scroller}
            data={items}
            keyExtractor={keyOf}
            getItemType={typeOf}
            renderItem={renderItem}
            ListHeaderComponent={results ? <View /> : ListHeaderComponent}
            ListHeaderComponentStyle={styles.header}
            ListEmptyComponent={<NothingListed why={instead} source={source} />}
            ListFooterComponent={
              <Foot kind={foot} isInView={isAtEnd} widget={footerWidget} dataId={dataId} />
            }
            onScroll={look}
            onCommitLayoutEffect={look}
            drawDistance={DRAW_DISTANCE}
            // Further down nothing moves when a payment comes in above. At the top it is to be seen.
            maintainVisibleContentPosition={isAtTop || results ? moving : undefined}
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
 * Keeps what was found true to the table while the screen is in front, and has the list fetch older
 * payments for it.
 */
function useResults(list: LedgerList, results?: HistoryResults): void {
  const isInFront = useIsFocused();
  const follow = results?.follow;
  useEffect(() => (isInFront ? follow?.() : undefined), [follow, isInFront]);

  const beginAtTop = useEffectEvent(() => list.lookAt(undefined, results));
  // Before anything is drawn: "No result to show" isn't to flash up while there may be some.
  useLayoutEffect(() => beginAtTop(), [results?.id]);
}

/** In lengths of the window: how much is read ahead, and how near the end counts as being there. */
const READ_AHEAD = 40;
const END_THRESHOLD = 0.7;
/** In points. With the library's own a fast flick shows empty places. */
const DRAW_DISTANCE = 2500;
const moving = { disabled: true };

const keyOf = (item: HistoryItem) => ('title' in item ? item.title : (item.id ?? ''));
const typeOf = (item: HistoryItem) => ('title' in item ? 'MONTH' : 'PAYMENT');
const renderItem = ({ item }: { item: HistoryItem }) => <RenderTransactionCard item={item} />;

/** Where the list stands; nothing while it has no size. */
function placeIn(list: HistoryScroller) {
  const { height } = list.getWindowSize();
  if (height === 0) {
    return undefined;
  }
  const top = list.getAbsoluteLastScrollOffset();
  const end = list.getFirstItemOffset() + list.getChildContainerDimensions().height;
  return {
    isAtTop: top <= list.getFirstItemOffset(),
    lengthsBelow: (end - top) / height - 1,
    lowest: list.computeVisibleIndices().endIndex,
  };
}

/** There, or below the month that stands there. */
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
      {/* Out of sight its animation would cost the scrolling time. */}
      {kind === 'LOADER' && isInView && <LottiePageLoader type={LOADER_TYPES.PAGINATION_LOADER} />}
      {kind === 'FOOTER' && widget && <WidgetContainer widget={widget} dataId={dataId} />}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingBottom: 12 },
  foot: { minHeight: 90, marginBottom: 20 },
});
