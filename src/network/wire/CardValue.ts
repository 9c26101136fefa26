import type { IconSize } from '@/designsystem/avatar/IconSize';
import type { AvatarValue } from './AvatarValue';
import type { ButtonValue } from './ButtonValue';
import type { ContainerImageValue, ImageValue } from './ImageValue';
import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerViewStyle } from './ServerStyle';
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
  avatar?: AvatarValue;
  renderableAvatar?: RenderableComponent<AvatarValue>;
  backgroundImage?: ImageValue;
  /** Rows below the description. */
  body?: CardBodyRow[];
}

export interface CardBodyRow {
  image?: ImageValue;
  title?: RichTextValue;
  subTitle?: RichTextValue;
  timer?: CardTimer;
}

export interface CardTimer {
  prefix?: RichTextValue;
  suffix?: { text?: string };
  /** Epoch milliseconds. */
  endTime?: number;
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
  footerCTA?: RenderableComponent<{ image?: ImageValue; title?: RichTextValue }>;
}
