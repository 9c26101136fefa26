import { OrientationType } from '@/network/wire/card';
import type { Slot } from '@/network/wire/page';
import type { CardSummaryListData } from '@/network/wire/widget';
import { listOf, ownEntry } from '@/platform/json';
import { WidgetTypeV4 } from '../widgetViews';
import { columnsOf } from './cardListRules';

/** Cards, texts or buttons that fill a screen. */
const SCREENFUL = 12;

/** Widgets that are as high as so many cards, whatever they hold. */
const heightInCards: Readonly<Record<string, number>> = {
  [WidgetTypeV4.BENTO_WIDGET]: 3,
  [WidgetTypeV4.CREDIT_CARD_WIDGET]: 3,
  [WidgetTypeV4.CREDIT_SCORE]: 5,
  [WidgetTypeV4.RICH_CAROUSEL]: 3,
  [WidgetTypeV4.VIDEO_CARD]: 4,
};

/** How many slots fill the first screen: one may hold a whole list, and all of it is drawn at once. */
export function countFirstSlots(slots: readonly Slot[], isAnimated = false): number {
  let height = 0;
  const last = slots.findIndex(({ widget }) => {
    // Only an animated page shows the scanner card.
    const isScannerCard = isAnimated && widget?.type === WidgetTypeV4.QRCODE_SCANNER_WIDGET_V2;
    height += isScannerCard
      ? SCREENFUL / 2
      : (ownEntry(heightInCards, widget?.type ?? '') ?? countRows(widget?.data));
    return height >= SCREENFUL;
  });
  return last < 0 ? SCREENFUL : last + 1;
}

function countRows(data: unknown): number {
  const list = (data ?? {}) as CardSummaryListData;
  const columns = list.orientation === OrientationType.LANDSCAPE ? Infinity : columnsOf(list);
  return Math.ceil(listOf(list.renderableComponents).length / columns) || 1;
}
