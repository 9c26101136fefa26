import { useEffect } from 'react';
import { LOADER_TYPES, LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import type { WidgetProps } from '@/network/wire/widget';
import { GrowingList } from '@/serverPages/pages/list/GrowingList';
import { useNativeLedgerSync } from '../sync/useNativeLedgerSync';
import { historyContent, type HistoryItem } from './historyContent';
import { HistoryPlaceholder } from './HistoryPlaceholder';
import { HistoryCardProvider, RenderTransactionCard } from './TransactionHistoryCard';
import { useLedgerList } from './useLedgerList';

/** The history as a widget of an ordinary page. Such a page keeps all rows that it has rendered. */
export function ClientTransactionHistoryWidget({ dataId }: WidgetProps<object>) {
  useNativeLedgerSync();
  const { list, view, isOnline } = useLedgerList(undefined, dataId);
  const { items, placeholder, foot } = historyContent(view, isOnline);

  // New rows move the end out of view. `onEndReached` tells when it is near again.
  useEffect(() => () => list.setInView(undefined), [list, items]);

  return placeholder ? (
    <HistoryPlaceholder kind={placeholder} />
  ) : (
    <HistoryCardProvider onChange={list.put}>
      <GrowingList
        items={items}
        draw={drawCard}
        first={FIRST_ROWS}
        step={FIRST_ROWS}
        threshold={0.7}
        onEndReached={view.hasMoreStored ? () => list.readMore() : () => list.setInView('END')}
        loader={<LottiePageLoader type={LOADER_TYPES.PAGINATION_LOADER} />}
        hasMore={foot === 'LOADER'}
      />
    </HistoryCardProvider>
  );
}

const drawCard = (item: HistoryItem) => <RenderTransactionCard item={item} />;
/** This many rows fill a screen. */
const FIRST_ROWS = 12;
