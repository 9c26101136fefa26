/*
 * Supplies gallery entries that show a receipt with sample data, without a server. Small builders
 * nest into each other: a payment becomes cards, cards become a widget, and widgets become the bar
 * of a page response. Three entries draw the full view from such a response; the last draws only
 * the receipt, in the mode used for pictures.
 */
import { StyleSheet, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { RichCard } from '@/network/wire/card';
import type { PageResponse } from '@/network/wire/page';
import type { PaymentDetailsValue, ReceiptBarData } from '@/network/wire/receipt';
import { staticImage } from '@/platform/assets/staticImage';
import { ReceiptWidget } from './ReceiptWidget';
import { TransactionDetailView } from './TransactionDetailView';

const ink = tesselPalette.color_gray_800;
/**
 * Spread into each card's style, so that the cards line up at the sides.
 */
const sides = { marginLeft: 20, marginRight: 20 };

/**
 * The superTitle holds its text directly, whereas title and description wrap theirs in a value.
 * The result serves both the strip and the first card of the receipt.
 */
function paymentOf(superTitle: string, name: string, amount: string): PaymentDetailsValue {
  return {
    superTitle: { text: superTitle, style: { fontSize: 14, lineHeight: 20 } },
    title: { value: { text: name, style: { fontSize: 20, lineHeight: 28, color: ink } } },
    description: {
      value: {
        text: amount,
        style: { fontSize: 32, lineHeight: 40, fontWeight: 'bold', color: ink },
      },
    },
  };
}

/**
 * Payment, details and buttons, in that order. The details card belongs to the shared picture, so
 * it is in the data of each receipt here but isn't visible in the open one.
 */
function cardsOf(payment: PaymentDetailsValue): RichCard[] {
  return [
    {
      ...payment,
      cardType: 'PAYMENT_DETAILS',
      icon: { source: staticImage('transaction/check_verified.png'), width: 44, height: 44 },
      style: { ...sides, marginTop: 24, marginBottom: 20 },
    },
    {
      type: 'PrimitiveCard',
      cardType: 'TRANSACTION_DETAILS',
      title: { value: { text: 'UPI transaction ID' } },
      description: { value: { text: 'KV201' } },
      style: { ...sides, alignSelf: 'stretch' },
    },
    {
      type: 'RichCard',
      cardType: 'MORE_DETAILS',
      actionButtons: [
        { value: { title: 'Share', buttonViewType: 'SOLID' } },
        { value: { title: 'Pay again', buttonViewType: 'SOLID_SECONDARY' } },
      ],
      style: { ...sides, marginTop: 8, marginBottom: 12 },
    },
  ];
}

/**
 * Collapsed and expanded widgets have the same shape, a list of components that each hold a card
 * in value, so one builder is enough for both.
 */
const widgetOf = (cards: RichCard[]) => ({
  data: { renderableComponents: cards.map((value) => ({ value })) },
});

/**
 * The colour is a parameter because the same title is drawn dark on the light page and white on
 * the coloured receipt.
 */
const title = (text: string, color: string) => ({
  type: 'PAGE_TITLE',
  data: { pageTitle: { value: { titleValue: { text, style: { fontSize: 18, color } } } } },
});

/**
 * No headerHeight is given, so the view falls back to its own 550. The row texts double as element
 * ids and so have to differ from each other.
 */
function receipt(name: string, bar: ReceiptBarData): GalleryEntry {
  const record: PageResponse = {
    pageData: { navigationBar: { type: 'COLLAPSIBLE_NAVIGATION_BAR', data: bar } },
    slots: ['First row', 'Second row', 'Third row'].map((text) => ({
      slotType: 'WIDGET',
      elementId: text,
      layoutParams: { padding: '24px 20px' },
      widget: title(text, ink),
    })),
  };
  return {
    name,
    record,
    ownScreen: true,
    // The view is drawn directly, without the page around it that would play an animation first.
    draw: () => (
      <View style={styles.page}>
        <TransactionDetailView page={record} url="" isLoading={false} onRefresh={() => undefined} />
      </View>
    ),
  };
}

const paid = paymentOf('Paid to', 'Meera Iyer', '₹600');
/**
 * A long name and a wider amount, to show how the strip and the receipt cope when the text doesn't
 * fit on one line.
 */
const longNamed = paymentOf(
  'Paid to',
  'SRI VENKATESHWARA WHOLESALE VEGETABLES AND FRUITS PRIVATE LIMITED',
  '₹1,00,000',
);

/**
 * An entry with a collapsedWidget shrinks to its strip after a while; the one without stays open.
 * That one also nests a title inside a title, which fills both places for widgets below the
 * receipt.
 */
export const gallery: GalleryEntry[] = [
  receipt('Receipt that shrinks to a strip', {
    collapsedWidget: widgetOf([paid]),
    expandedWidget: widgetOf(cardsOf(paid)),
  }),
  receipt('Receipt with a long name', {
    collapsedWidget: widgetOf([longNamed]),
    expandedWidget: widgetOf(cardsOf(longNamed)),
  }),
  receipt('Receipt that stays, with widgets below it', {
    expandedWidget: {
      data: {
        ...widgetOf(cardsOf(paid)).data,
        subWidget: {
          ...title('You have won ₹25', tesselPalette.white),
          data: {
            ...title('You have won ₹25', tesselPalette.white).data,
            subWidget: title('Yours until Friday', tesselPalette.white),
          },
        },
      },
    },
  }),
  {
    name: 'Receipt as a shared picture',
    record: cardsOf(paid),
    // Draws the same component as the hidden copy in the page, which otherwise can't be seen.
    draw: () => (
      <View style={styles.shared}>
        <ReceiptWidget {...widgetOf(cardsOf(paid)).data} isScreenshotMode />
      </View>
    ),
  },
];

/**
 * The shared background matches that of the real copy, so the receipt's edges look as they do in
 * the picture.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
  shared: { paddingVertical: 24, backgroundColor: tesselPalette.color_secondary_500 },
});
