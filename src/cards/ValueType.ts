/** What a value in a list or widget is, by its `type`. */
export const ValueType = {
  RICH_CARD: 'RichCard',
  RICH_ACTION_CARD: 'RichActionCard',
  TOGGLE_CARD: 'ToggleCard',
  PERMISSION_CARD: 'PermissionCard',
  ERROR_CARD: 'ErrorCard',
  PRIMITIVE_CARD: 'PrimitiveCard',
  IMAGE_VALUE: 'ImageValue',
  BANK_ACCOUNT_CARD: 'BankAccountCard',
  GRID_MINI_CARD: 'GridMiniCard',
  LOTTIE_VALUE: 'LottieValue',
} as const;
export type ValueType = (typeof ValueType)[keyof typeof ValueType];
