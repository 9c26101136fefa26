import { sameText } from '@/platform/text/sameText';

/** Special cards. Some have a view of their own, some are told apart by the lists that show them. */
export const CardType = sameText(
  'SCALABLE_TITLE',
  'TRANSACTION_HISTORY',
  'STATUS',
  'KEY_VALUE',
  'KEY_VALUE_V2',
  'BOTTOMSHEET',
  'BANK_ACCOUNT',
  'BASE_PRIMITIVE',
  'BACKGROUND_IMAGE',
  'VERTICAL_GRID_CARD',
  'ANNOUNCEMENT',
  'WINNER_LIST',
  'HORIZONTAL_ACTION_CARD',
  'VERTICAL_GRID_CARD_V2',
  'BALANCE_CARD',
  'UPI_LITE_HOME',
  'UPI_LITE_PROFILE',
  'UPI_LITE_MANAGEMENT',
  'UPI_LITE_CHECK_BALANCE',
  'UPILITE_HOME',
  'UPILITE_PROFILE',
  'PAYMENT_DETAILS',
  'PAYEE_DETAILS',
  'MORE_DETAILS',
  'TRANSACTION_DETAILS',
  'RECHARGE_DETAILS',
  'OPERATOR_CUN_DETAILS',
);
export type CardType = keyof typeof CardType;
