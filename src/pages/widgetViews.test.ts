import '@/app/features';
import { findCardView, propsByCardType, propsByViewType, type CardKind } from '@/cards/cardViews';
import { findWidgetView, WidgetTypeV4 } from './widgetViews';

test('every widget type that the app knows has a view, but for these', () => {
  const withoutView = Object.values(WidgetTypeV4).filter((type) => !findWidgetView(type));
  expect(withoutView).toEqual([
    // Shapes its page; no slot draws it.
    'QRCODE_SCANNER_WIDGET',
    'RECHARGE_CARD_SEARCH_WIDGET',
    'RECHARGE_DETAILS_WIDGET',
    'UPI_LITE_ADD_MONEY_WIDGET',
    'UPI_LITE_AUTO_LOAD_SUMMARY_WIDGET',
  ]);
});

test('every kind of card has a view, but for these', () => {
  const kinds = Object.keys({ ...propsByCardType, ...propsByViewType }) as CardKind[];
  expect(kinds.filter((kind) => !findCardView(kind))).toEqual([
    'BALANCE_CARD',
    'UPI_LITE_HOME',
    'UPI_LITE_PROFILE',
    'UPI_LITE_CHECK_BALANCE',
  ]);
});
