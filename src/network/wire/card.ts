import type { IconSize } from '@/designsystem/avatar/avatar';
import type { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { sameText } from '@/platform/text/sameText';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type {
  AvatarValue,
  ButtonValue,
  ContainerImageValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
  TagValue,
} from './value';

/** The fields that all cards may have. Nothing is drawn for a missing field. */
export interface PrimitiveCard {
  /** The kind of value, such as "PrimitiveCard". */
  type?: string;
  /** A `CardType`. If it has a view of its own, `viewType` is ignored. */
  cardType?: string;
  /** A `CardsViewType`. */
  viewType?: string;
  icon?: ImageValue | ContainerImageValue;
  iconBackgroundColor?: string;
  iconSize?: IconSize;
  superTitle?: RichTextValue;
  title?: RenderableComponent<RichTextValue>;
  description?: RenderableComponent<RichTextValue>;
  tagValue?: TagValue;
  style?: ServerViewStyle;
  orientation?: OrientationType;
  avatar?: CardAvatar;
  renderableAvatar?: RenderableComponent<AvatarValue>;
  backgroundImage?: ImageValue;
  /** Rows below the description. */
  body?: CardBodyRow[];
}

/** A letter avatar. */
export interface CardAvatar {
  /** "AvatarValue". Not used by the app. */
  type?: string;
  /** The name. The default is the text of the card's title. */
  charToShow?: string;
  /** A small picture at the lower edge of the avatar. */
  image?: ImageValue;
}

export interface CardBodyRow {
  image?: ImageValue;
  title?: RichTextValue;
  subTitle?: RichTextValue;
  timer?: CardTimer;
}

export interface CardTimer {
  prefix?: CardTimerText;
  suffix?: { text?: string };
  /** Epoch milliseconds. */
  endTime?: number;
}

/** A text with its own style. */
interface CardTimerText {
  text?: string;
  variant?: TypographyVariant;
  weight?: FontWeight;
  style?: ServerTextStyle;
  numberOfLines?: number;
}

export interface RichCard extends PrimitiveCard {
  /** The button at the end of the card. */
  next?: RenderableComponent<ButtonValue>;
  statusText?: RenderableComponent<RichTextValue>;
  subStatusText?: RenderableComponent<RichTextValue>;
  actionButtons?: RenderableComponent<ButtonValue>[];
}

export interface RichActionCard extends RichCard {
  buttons?: RenderableComponent<ButtonValue>[];
  /** A `ButtonListOrientationType`. */
  buttonListOrientationType?: string;
  footerCTA?: RenderableComponent<CardFooterCta>;
}

export interface CardFooterCta {
  image?: ImageValue;
  title?: RichTextValue;
}

export interface ToggleCard extends PrimitiveCard {
  toggleButton?: {
    /** Whether the switch starts on. */
    selected?: { fallbackValue?: boolean };
    /** Its action runs whenever the switch is turned on or off. */
    selectedContentValue?: RenderableComponent<{ disabled?: boolean }>;
  };
}

export interface PermissionCard extends PrimitiveCard {
  /** A `DevicePermissionType`. */
  permissionType?: string;
  /** The user can't continue without this permission. */
  mandatory?: boolean;
  /** Set by the app. */
  isPermissionGranted?: boolean;
}

/**
 * Special cards. Some have a view of their own, others are treated in a special way by their list.
 */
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

/** The view that draws a card, unless its `CardType` has one of its own. */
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

/** The direction in which a card or a list of cards is laid out. Each view has its own default. */
export const OrientationType = sameText('PORTRAIT', 'LANDSCAPE', 'GRID');
export type OrientationType = keyof typeof OrientationType;

/** Whether buttons are in a column or in a row. The default is a row. */
export const ButtonListOrientationType = sameText('PORTRAIT', 'LANDSCAPE');
export type ButtonListOrientationType = keyof typeof ButtonListOrientationType;
