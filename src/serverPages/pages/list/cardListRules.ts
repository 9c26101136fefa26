import type { ViewStyle } from 'react-native';
import { number } from '@/designsystem/styles/styleReaders';
import type { Action } from '@/network/wire/action';
import { CardsViewType, CardType, type PrimitiveCard } from '@/network/wire/card';
import type { SlotLayoutParams } from '@/network/wire/page';
import { windowWidth } from '@/platform/system/windowSize';
import { getStyleFromLayoutDetails } from './pageListLayout';

export interface Grid {
  numGridColumns?: number;
  /** The distance between mini cards. */
  gap?: number;
  /** The distance between the columns of all other cards. */
  columnGap?: number;
  layoutParams?: SlotLayoutParams;
}

/**
 * With more columns, nothing could be recognised in them. A huge number from the server would also
 * stall React Native's lists, which loop over all columns, even empty ones.
 */
const MOST_COLUMNS = 12;

export function columnCount({ numGridColumns }: Grid): number {
  return Math.min(Math.max(Math.floor(number(numGridColumns) ?? 1), 1), MOST_COLUMNS);
}

/**
 * The width of a card in a grid. Mini cards and vertical cards get an exact part of the width
 * between the page's edges, and all other cards a percentage.
 */
export function gridItemStyle(
  { viewType, cardType }: PrimitiveCard,
  position: number,
  grid: Grid,
): ViewStyle {
  const { gap = 0, columnGap = 0, layoutParams } = grid;
  const columns = columnCount(grid);
  const share = (between: number) =>
    (availableWidth(layoutParams) - between * (columns - 1)) / columns;
  if (viewType === CardsViewType.GRID_MINI_CARD) {
    return { width: share(gap), marginRight: position % 2 === 0 ? gap : 0 };
  }
  if (cardType === CardType.VERTICAL_GRID_CARD || cardType === CardType.VERTICAL_GRID_CARD_V2) {
    return { width: share(columnGap) };
  }
  return { width: `${Math.floor(100 / columns)}%` };
}

function availableWidth(layoutParams: SlotLayoutParams | undefined): number {
  const style = getStyleFromLayoutDetails(layoutParams) ?? {};
  const sides = [style.paddingLeft, style.paddingRight, style.marginLeft, style.marginRight];
  return sides.reduce<number>((width, side) => width - Number(side ?? 0), windowWidth);
}

/** How many cards are drawn at a time. */
export function batchSize(count: number): number {
  return count > 150 ? Math.ceil(count / 30) : 21;
}

/**
 * "dimming" and "still" cards can be tapped. Only "dimming" ones change their look when touched.
 */
export type CardTap = 'dimming' | 'still' | 'none';

/**
 * Decides how a card reacts to taps. The cards of the UPI Lite wallet handle their taps themselves.
 */
export function cardTap(
  { cardType, style }: PrimitiveCard,
  action: Action | undefined,
  hasOwnPress: boolean,
): CardTap {
  const isWallet = cardType === CardType.UPI_LITE_PROFILE || cardType === CardType.UPI_LITE_HOME;
  const hasAction = Boolean(action?.type) && action?.type !== 'NONE';
  if (isWallet || !(hasOwnPress || hasAction)) {
    return 'none';
  }
  // Dimming would also change the shadow of a raised card.
  return style?.elevation ? 'still' : 'dimming';
}
