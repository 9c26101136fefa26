import { OrientationType } from '@/network/wire/card';
import type { Slot } from '@/network/wire/page';
import type { CardSummaryListData } from '@/network/wire/widget';
import { listOf, ownEntry } from '@/platform/json';
import { WidgetTypeV4 } from '../widgetViews';
import { columnCount } from './cardListRules';

/** How many cards, texts or buttons fill a screen. */
const CARDS_PER_SCREEN = 12;

/** The height of some widgets, in cards. It doesn't depend on their content. */
const heightInCards: Readonly<Record<string, number>> = {
  [WidgetTypeV4.BENTO_WIDGET]: 3,
  [WidgetTypeV4.CREDIT_CARD_WIDGET]: 3,
  [WidgetTypeV4.CREDIT_SCORE]: 5,
  [WidgetTypeV4.RICH_CAROUSEL]: 3,
  [WidgetTypeV4.VIDEO_CARD]: 4,
};

/**
 * Estimates how many slots fill the first screen. This matters because each slot is drawn
 * completely, and a single slot can hold a whole list.
 */
export function countFirstSlots(slots: readonly Slot[], isAnimated = false): number {
  let height = 0;
  const last = slots.findIndex(({ widget }) => {
    // Only an animated page shows the scanner card.
    const isScannerCard = isAnimated && widget?.type === WidgetTypeV4.QRCODE_SCANNER_WIDGET_V2;
    height += isScannerCard
      ? CARDS_PER_SCREEN / 2
      : (ownEntry(heightInCards, widget?.type ?? '') ?? countRows(widget?.data));
    return height >= CARDS_PER_SCREEN;
  });
  return last < 0 ? CARDS_PER_SCREEN : last + 1;
}

function countRows(data: unknown): number {
  const list = (data ?? {}) as CardSummaryListData;
  const columns = list.orientation === OrientationType.LANDSCAPE ? Infinity : columnCount(list);
  return Math.ceil(listOf(list.renderableComponents).length / columns) || 1;
}
