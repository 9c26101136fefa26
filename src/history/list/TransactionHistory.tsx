import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import {
  Activity,
  useEffect,
  useEffectEvent,
  useState,
  type PropsWithChildren,
  type RefObject,
} from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { PrimitiveCardView } from '@/cards/PrimitiveCardView';
import { LOADER_TYPES, LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { OrientationType } from '@/network/wire/card';
import type { Widget, WidgetProps } from '@/network/wire/widget';
import { GrowingList } from '@/pages/list/GrowingList';
import { WidgetContainer } from '@/pages/list/WidgetContainer';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import type { HistoryResults } from '../page/historySearch';
import { getFailCardData } from '../transactionList';
import { useOlderFromPhone } from '../useOlderFromPhone';
import { historyContent, type HistoryContent, type HistoryItem } from './historyContent';
import type { HistoryRow } from './HistoryRow';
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
  const { items, stead, foot } = historyContent(view, results);
  const { put, readOn } = results ?? list;
  const { hasMoreStored } = results ?? view;
  const [isAtTop, setAtTop] = useState(true);
  const [isAtEnd, setAtEnd] = useState(false);

  const isEmpty = view.rows.length === 0;
  const tellIfEmpty = useEffectEvent(handleEmptyStateChange);
  useEffect(() => tellIfEmpty(isEmpty), [isEmpty]);

  const look = () => {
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
    const lowest = isEndNear ? 'END' : paymentAt(items, place.lowest);
    list.lookAt(results ? undefined : lowest);
  };

  return (
    <HistoryCardProvider onChange={put}>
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
          ListEmptyComponent={<Stead kind={stead} source={source} />}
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
    </HistoryCardProvider>
  );
}

/**
 * Below another page a screen may have no size. The list would take that for the height of its rows,
 * and stand elsewhere afterwards.
 */
function WhileSized({ children }: PropsWithChildren) {
  const [isSized, setSized] = useState(true);
  return (
    <View
      style={styles.filling}
      onLayout={({ nativeEvent }) => setSized(nativeEvent.layout.height > 0)}
    >
      <Activity mode={isSized ? 'visible' : 'hidden'}>{children}</Activity>
    </View>
  );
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

/** What stands in place of rows. */
function Stead({ kind, source }: { kind: HistoryContent['stead']; source?: string }) {
  const { noResultIcon } = useTxnLedgerRemoteConfig();
  switch (kind) {
    case 'SPINNER':
      return <ActivityIndicator />;
    case 'NO_PAYMENTS':
      return <RenderFailCard source={source} />;
    case 'NO_RESULT':
      return (
        <RenderFailCard
          titleText="No result to show"
          descriptionText=""
          imageUrl={noResultIcon}
          source={source}
        />
      );
    default:
      return null;
  }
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

interface FailCardProps {
  /** The texts of the empty history, unless given. */
  titleText?: string;
  descriptionText?: string;
  imageUrl?: string;
  source?: string;
}

/** Tells that there is nothing to show. */
export function RenderFailCard({ titleText, descriptionText, imageUrl, source }: FailCardProps) {
  const { icon, title, subtitle, style } = getFailCardData(source);
  return (
    <PrimitiveCardView
      orientation={OrientationType.PORTRAIT}
      icon={imageUrl ? { ...icon, source: imageUrl, width: 131, height: 150 } : icon}
      title={{ value: { ...title, text: titleText ?? title.text } }}
      description={{ value: { ...subtitle, text: descriptionText ?? subtitle.text } }}
      style={style}
    />
  );
}

/** The history among the widgets of a plain page, which draws all that has been read. */
export function ClientTransactionHistoryWidget({ dataId }: WidgetProps<object>) {
  useOlderFromPhone();
  const { list, view } = useLedgerList(undefined, dataId);
  const { items, stead, foot } = historyContent(view);

  // With other rows the end is elsewhere: the list tells when it is near.
  useEffect(() => () => list.lookAt(undefined), [list, items]);

  return stead ? (
    <Stead kind={stead} />
  ) : (
    <HistoryCardProvider onChange={list.put}>
      <GrowingList
        items={items}
        draw={drawCard}
        first={FIRST_ROWS}
        step={FIRST_ROWS}
        threshold={END_THRESHOLD}
        onEndReached={view.hasMoreStored ? () => list.readOn() : () => list.lookAt('END')}
        loader={<LottiePageLoader type={LOADER_TYPES.PAGINATION_LOADER} />}
        hasMore={foot === 'LOADER'}
      />
    </HistoryCardProvider>
  );
}

const drawCard = (item: HistoryItem) => <RenderTransactionCard item={item} />;
/** They fill a screen. */
const FIRST_ROWS = 12;

const styles = StyleSheet.create({
  filling: { flex: 1 },
  header: { paddingBottom: 12 },
  foot: { minHeight: 90, marginBottom: 20 },
});
