import type { ContainerViewType, IconSize } from '@/designsystem/avatar/avatar';
import type { ButtonSize, ButtonViewType } from '@/designsystem/button/buttonKinds';
import type { TypographyVariant } from '@/designsystem/tokens/typography';
import type { ImageAsset } from '@/platform/assets/imageAssets';
import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { ServerTextStyle, ServerViewStyle, ShimmerProps } from './style';

/** A value that is shown, and the action that runs when the user taps it. */
export interface RenderableComponent<Value> {
  value?: Value;
  action?: Action;
}

/** A part of a text with its own style. The indices count UTF-16 units. */
export interface RichTextRange extends ServerTextStyle {
  startIndex?: number;
  /** The index after the last unit. */
  endIndex?: number;
}

export interface RichTextValue {
  /** "RichTextValue" */
  type?: string;
  text?: string;
  /** In ascending order, without overlaps. */
  styles?: RichTextRange[];
  textColor?: string;
  style?: ServerTextStyle;
  containerStyle?: ServerViewStyle;
  noOfLines?: number;
  /** The maximum number of lines in the subtitle of a header. */
  numberOfLines?: number;
  showClipboard?: boolean;
  /** The text that the copy button copies. It has no default. */
  clipboardText?: string;
  /** Buttons after the text. */
  actionButtons?: RenderableComponent<ButtonValue>[];
  /** Shown after the text. */
  icon?: ImageValue;
  typographyVariant?: TypographyVariant;
  shimmerDisabled?: boolean;
  shimmerProps?: ShimmerProps;
}

export interface ImageValue {
  /** "ImageValue", or also "imageValue" if the app has created the value. */
  type?: string;
  /** Address of the picture. For many addresses, the app has the picture or icon itself. */
  source?: string;
  /** A picture of the app. The server never sends this field. */
  requireSource?: ImageAsset;
  dynamicImageUrl?: string;
  alternateText?: string;
  width?: number;
  height?: number;
  /** If the app shows an icon in place of the picture, only the margins are used. */
  style?: ServerViewStyle;
  /** Size and shape of the box around the picture. They are only used if both are set. */
  iconSize?: IconSize;
  containerViewType?: ContainerViewType;
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'center';
  shimmerProps?: ShimmerProps;
}

/** The position of the badge on a picture or avatar. */
export const ChildImagePosition = sameText(
  'TOP_LEFT',
  'TOP_RIGHT',
  'BOTTOM_LEFT',
  'BOTTOM_RIGHT',
  'CENTER',
);
export type ChildImagePosition = keyof typeof ChildImagePosition;

/** A picture with a smaller one at its edge. */
export interface ContainerImageValue {
  type: 'ContainerImageValue';
  width?: number;
  height?: number;
  baseImage?: ImageValue;
  /** Its size also decides how far it extends beyond the edge. */
  childImage?: ImageValue;
  childImagePosition?: ChildImagePosition;
  /** The default is `true`. */
  showChildImage?: boolean;
  childImageContainerStyle?: ServerViewStyle;
  /** Shape and border of the box that a card draws around the picture. */
  containerViewType?: ContainerViewType;
  style?: ServerViewStyle;
}

export interface ButtonValue {
  /** For example "RichButtonValue". Not used by the app. */
  type?: string;
  buttonViewType?: ButtonViewType;
  title?: string;
  /** The value behind the title, such as "500" for "₹500". */
  actualTitle?: string;
  /** Replaces the title while the button is disabled. */
  disabledTitle?: string;
  disabled?: boolean;
  image?: ImageValue;
  buttonSize?: ButtonSize;
  buttonColor?: string;
  buttonTextColor?: string;
  buttonTextSize?: number;
  buttonTextWeight?: string;
  buttonTextLineHeight?: number;
  borderRadius?: number;
  style?: ServerViewStyle;
  /** If `visible` is set, the placeholder is shown in place of the button. Texts do the opposite. */
  shimmerProps?: ShimmerProps;
  buttons?: RenderableComponent<ButtonValue>[];
  timer?: ButtonTimer;
  tag?: RichTextValue;
  toolTipText?: string;
}

/** A countdown. The app has stored its end under the key `timerKeyType`. */
export interface ButtonTimer {
  clientTimer?: boolean;
  timerKeyType?: string;
  prefix?: { title?: string };
  suffix?: string;
  expiryMessage?: { text?: string };
  endTime?: number;
}

/** A small label. Cards show `text` with its colours and image, and headers show `richText`. */
export interface TagValue {
  /** "TagValue" */
  type?: string;
  text?: string;
  textColor?: string;
  textStyle?: ServerTextStyle;
  backgroundColor?: string;
  image?: ImageValue;
  containerStyle?: ServerViewStyle;
  richText?: RichTextValue;
  style?: ServerViewStyle;
  actionButton?: RenderableComponent<ButtonValue>;
  tooltipText?: string;
  verticalTooltipPosition?: string;
  horizontalTooltipPosition?: string;
}

/** A letter in a coloured box, for people who have no picture. */
export interface AvatarValue {
  /** "AvatarValue", or "ContainerAvatarValue" if the avatar has a badge. */
  type?: string;
  /**
   * The name of the person. The avatar shows its first letter, and the whole name decides the
   * colour.
   */
  charToShow?: string;
  image?: ImageValue;
  iconSize?: IconSize;
  containerViewType?: ContainerViewType;
  /** The badge. */
  childImage?: ImageValue;
  childImagePosition?: ChildImagePosition;
  containerStyle?: ServerViewStyle;
  shimmerProps?: ShimmerProps;
}

export interface HeaderValue {
  /** "HeaderValue". Not used by the app. */
  type?: string;
  titleValue?: {
    type?: string;
    text?: string;
    style?: ServerTextStyle;
    /** Shown after the title. */
    image?: ImageValue;
    showClipboard?: boolean;
    shimmerDisabled?: boolean;
    shimmerProps?: ShimmerProps;
  };
  subTitleValue?: RichTextValue;
  tagValue?: TagValue;
  /** A tap on the header hides or shows the content below it. */
  collapsible?: boolean;
  /** The content is hidden at first. */
  collapsed?: boolean;
  actionButton?: RenderableComponent<ButtonValue>;
  style?: ServerViewStyle;
  showActionButton?: boolean;
  showHeader?: boolean;
}
