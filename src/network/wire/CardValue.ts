import type { IconSize } from '@/designsystem/avatar/IconSize';
import type { FontWeight } from '@/designsystem/tokens/FontWeight';
import type { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { AvatarValue } from './AvatarValue';
import type { ButtonValue } from './ButtonValue';
import type { ContainerImageValue, ImageValue } from './ImageValue';
import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerTextStyle, ServerViewStyle } from './ServerStyle';
import type { TagValue } from './TagValue';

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
  orientation?: 'PORTRAIT' | 'LANDSCAPE' | 'GRID';
  avatar?: CardAvatar;
  renderableAvatar?: RenderableComponent<AvatarValue>;
  backgroundImage?: ImageValue;
  /** Rows below the description. */
  body?: CardBodyRow[];
}

/** A letter avatar. */
export interface CardAvatar {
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
export interface CardTimerText {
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
  /** "PORTRAIT" stacks the buttons. */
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
  /** Set on the phone. */
  isPermissionGranted?: boolean;
}
