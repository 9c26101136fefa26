import { useEffect } from 'react';
import { LOADER_TYPES, LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import type { WidgetProps } from '@/network/wire/widget';
import { GrowingList } from '@/serverPages/pages/list/GrowingList';
import { useOlderFromPhone } from '../useOlderFromPhone';
import { historyContent, type HistoryItem } from './historyContent';
import { NothingListed } from './NothingListed';
import { HistoryCardProvider, RenderTransactionCard } from './TransactionHistoryCard';
import { useLedgerList } from './useLedgerList';

/** The history among the widgets of a plain page, which draws all that has been read. */
export function ClientTransactionHistoryWidget({ dataId }: WidgetProps<object>) {
  useOlderFromPhone();
  const { list, view } = useLedgerList(undefined, dataId);
  const { items, instead, foot } = historyContent(view);

  // With other rows the end is elsewhere: the list tells when it is near.
  useEffect(() => () => list.lookAt(undefined), [list, items]);

  return instead ? (
    <NothingListed why={instead} />
  ) : (
    <HistoryCardProvider onChange={list.put}>
      <GrowingList
        items={items}
        draw={drawCard}
        first={FIRST_ROWS}
        step={FIRST_ROWS}
        threshold={0.7}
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
