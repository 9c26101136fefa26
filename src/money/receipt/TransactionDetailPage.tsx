import { StyleSheet, View } from 'react-native';
import type { ReceiptBarData } from '@/network/wire/receipt';
import { PageBehindOverlay } from '@/serverPages/pages/overlay/PageBehindOverlay';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import { TransactionDetailView } from './TransactionDetailView';

/** Shows one transaction: its animation first, then the receipt over the page's own slots. */
export function TransactionDetailPage(props: PageLayoutProps) {
  const { navigationBar, pageNudges } = props.page.pageData ?? {};
  const bar = navigationBar?.data as ReceiptBarData | undefined;
  return (
    <View style={styles.page}>
      <PageBehindOverlay overlay={pageNudges?.OVERLAY} enableFooter applyPageMargin>
        {/* Without a strip, a receipt that has shrunk would be lost. The new key opens it again. */}
        <TransactionDetailView key={bar?.collapsedWidget ? 'shrinks' : 'stays'} {...props} />
      </PageBehindOverlay>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, zIndex: 20 } });
