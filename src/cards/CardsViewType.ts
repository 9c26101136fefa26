import { sameText } from '@/platform/text/sameText';

/** Which view draws a card, unless its `CardType` decides. */
export const CardsViewType = {
  ...sameText(
    'RICH_CARD',
    'RICH_ACTION_CARD',
    'TOGGLE_CARD',
    'PERMISSION_CARD',
    'ERROR_CARD',
    'BANK_ACCOUNT_CARD',
    'GRID_MINI_CARD',
    'VERTICAL_CARD',
  ),
  TITLE_TAG_CARD: 'TITLE_TAG_VALUE',
} as const;
export type CardsViewType = (typeof CardsViewType)[keyof typeof CardsViewType];
