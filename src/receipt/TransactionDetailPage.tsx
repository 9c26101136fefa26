import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import type { PageNudges } from '@/network/wire/page';
import type { ReceiptBarData } from '@/network/wire/receipt';
import type { PageLayoutProps } from '@/pages/pageLayouts';
import { PassingOverlay } from '@/payments/overlay/OverlayWidget';
import { TransactionDetailView } from './TransactionDetailView';

/** Shows one transaction: its animation first, then the receipt over the page's own slots. */
export function TransactionDetailPage(props: PageLayoutProps) {
  const { navigationBar, pageNudges } = props.page.pageData ?? {};
  const { card, onOverlayShown } = useOverlay(pageNudges?.OVERLAY);
  const bar = navigationBar?.data as ReceiptBarData | undefined;
  // What has shrunk to a strip would be lost without one.
  const receipt = (
    <TransactionDetailView key={bar?.collapsedWidget ? 'shrinks' : 'stays'} {...props} />
  );
  return (
    <View style={styles.page}>
      {card ? (
        <ErrorBoundary key={pageNudges?.OVERLAY?.nudgeId} fallback={receipt}>
          <PassingOverlay {...card} enableFooter applyPageMargin onEnd={onOverlayShown} />
        </ErrorBoundary>
      ) : (
        receipt
      )}
    </View>
  );
}

/** The overlay to show now, if any: each one plays once, and when people see it. */
function useOverlay(overlay: PageNudges['OVERLAY']) {
  const isInFront = useIsFocused();
  const [isPlaying, setPlaying] = useState(true);
  const [shownId, setShownId] = useState<string>();
  const card = overlay?.widget?.data?.card?.value;
  const nudgeId = overlay?.nudgeId;

  if (card && isInFront && !isPlaying && nudgeId !== shownId) {
    setPlaying(true);
  }
  return {
    card: isPlaying ? card : undefined,
    onOverlayShown: () => {
      setPlaying(false);
      setShownId(nudgeId);
    },
  };
}

const styles = StyleSheet.create({ page: { flex: 1, zIndex: 20 } });
