import type { ViewStyle } from 'react-native';
import { number } from '@/designsystem/styles/styleReaders';
import type { Action } from '@/network/wire/action';
import { CardsViewType, CardType, type PrimitiveCard } from '@/network/wire/card';
import type { SlotLayoutParams } from '@/network/wire/page';
import { windowWidth } from '@/platform/system/windowSize';
import { getStyleFromLayoutDetails } from './pageListLayout';

export interface Grid {
  numGridColumns?: number;
  /** Between mini cards. */
  gap?: number;
  /** Between the columns of other cards. */
  columnGap?: number;
  layoutParams?: SlotLayoutParams;
}

/** Narrower columns show nothing, and the toolkit's lists walk through each one, cards or not. */
const MOST_COLUMNS = 12;

export function columnsOf({ numGridColumns }: Grid): number {
  return Math.min(Math.max(Math.floor(number(numGridColumns) ?? 1), 1), MOST_COLUMNS);
}

/** How wide a card of a grid is. Cards with a fixed look share what the page's edges leave. */
export function gridItemStyle(
  { viewType, cardType }: PrimitiveCard,
  position: number,
  grid: Grid,
): ViewStyle {
  const { gap = 0, columnGap = 0, layoutParams } = grid;
  const columns = columnsOf(grid);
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

export type CardTap = 'dimming' | 'still' | 'none';

/** What a card does under a finger. The wallet's cards take their taps themselves. */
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
  // A raised card keeps its shadow.
  return style?.elevation ? 'still' : 'dimming';
}
