import { StyleSheet, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { goBack } from '@/navigation/navigationService';
import type { PageResponse } from '@/network/wire/page';
import type { OverlayCard } from '@/network/wire/receipt';
import {
  OverlayWidget,
  type LottieType,
  type OverlayProps,
} from '@/serverPages/pages/overlay/OverlayWidget';
import { AnimatedTransactionWidget } from './AnimatedTransactionWidget';
import { getPostCLOverlayWidgetData } from './processingOverlay';

const overlay = (name: string, record: OverlayProps): GalleryEntry => ({
  name,
  record,
  ownScreen: true,
  draw: () => (
    <View style={styles.screen}>
      <OverlayWidget {...record} enableFooter applyPageMargin />
    </View>
  ),
});

const processing = (name: string, ...args: Parameters<typeof getPostCLOverlayWidgetData>) =>
  overlay(name, {
    ...getPostCLOverlayWidgetData(...args),
    skipYTranslate: true,
    enableLottieLoop: true,
  });

const status = (source: LottieType, text: string): OverlayCard => ({
  icon: { source, height: 200 },
  title: { value: { text } },
});

const payment = { credType: ['pay'], txnAmount: '600.00', payeeName: 'MEERA IYER' };
const longName = 'SRI VENKATESHWARA WHOLESALE VEGETABLES AND FRUITS PRIVATE LIMITED';

const reward: PageResponse = {
  pageData: {
    pageTitle: 'Your reward',
    pageNudges: {
      OVERLAY: { widget: { data: { card: { value: status('SUCCESS', 'You have won ₹25') } } } },
    },
  },
  slots: ['Unseen', 'Paid into your account', 'Valid until today'].map((pageTitle) => ({
    slotType: 'WIDGET',
    elementId: pageTitle,
    widget: {
      type: 'PAGE_TITLE',
      data: { pageTitle: { value: { titleValue: { text: pageTitle } } } },
    },
  })),
};

export const gallery: GalleryEntry[] = [
  processing('Payment in process', payment),
  processing('Payment to a long name', {
    ...payment,
    txnAmount: '9999999.99',
    payeeName: longName,
  }),
  processing('Wallet being activated', payment, '41'),
  processing('PIN being set', { credType: ['setMpin'] }),
  overlay('Overlay: paid', status('SUCCESS', 'Paid')),
  overlay('Overlay: failed', status('FAILED', 'Not paid')),
  overlay('Overlay: pending', status('PENDING', 'Your bank takes its time')),
  overlay('Overlay: card', status('CBC_AXIS_CARD_ALLOCATED', 'Your card is ready')),
  {
    name: 'Result of a reward',
    record: reward,
    ownScreen: true,
    draw: () => (
      <View style={styles.screen}>
        <AnimatedTransactionWidget
          transactionStep="ANIMATED_OVERLAY"
          transactionMode="REWARDS"
          pageResponse={reward}
          onBack={goBack}
        />
      </View>
    ),
  },
];

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
});
