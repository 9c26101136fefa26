import '@/app/features';
import {
  findCardView,
  propsByCardType,
  propsByViewType,
  type CardKind,
} from '@/serverPages/cards/cardViews';
import { findWidgetView, WidgetTypeV4 } from './widgetViews';

test('every widget type has a view, except the scanner that fills its whole page', () => {
  const withoutView = Object.values(WidgetTypeV4).filter((type) => !findWidgetView(type));
  expect(withoutView).toEqual(['QRCODE_SCANNER_WIDGET']);
});

test('every kind of card has a view', () => {
  const kinds = Object.keys({ ...propsByCardType, ...propsByViewType }) as CardKind[];
  expect(kinds.filter((kind) => !findCardView(kind))).toEqual([]);
});
