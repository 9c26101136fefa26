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

/** What every card may carry. An absent field draws nothing. */
export interface PrimitiveCard {
  /** The kind of value, such as "PrimitiveCard". */
  type?: string;
  /** A `CardType`: a layout of its own, tried before `viewType`. */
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
  /** "AvatarValue"; read by nobody. */
  type?: string;
  /** The name; the title's text when absent. */
  charToShow?: string;
  /** A small picture at the avatar's foot. */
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

/** A text that brings its own look. */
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
    /** The action runs whichever way the switch goes. */
    selectedContentValue?: RenderableComponent<{ disabled?: boolean }>;
  };
}

export interface PermissionCard extends PrimitiveCard {
  /** A `DevicePermissionType`. */
  permissionType?: string;
  /** The way on waits for it. */
  mandatory?: boolean;
  /** Set on the phone. */
  isPermissionGranted?: boolean;
}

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

/** Which way a card or a list of cards is laid out. Each view says what an absent one means. */
export const OrientationType = sameText('PORTRAIT', 'LANDSCAPE', 'GRID');
export type OrientationType = keyof typeof OrientationType;

/** A column or a row of buttons; a card that names neither gets a row. */
export const ButtonListOrientationType = sameText('PORTRAIT', 'LANDSCAPE');
export type ButtonListOrientationType = keyof typeof ButtonListOrientationType;
