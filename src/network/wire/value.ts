import type { ContainerViewType, IconSize } from '@/designsystem/avatar/avatar';
import type { ButtonSize, ButtonViewType } from '@/designsystem/button/buttonKinds';
import type { TypographyVariant } from '@/designsystem/tokens/typography';
import type { ImageAsset } from '@/platform/assets/imageAssets';
import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { ServerTextStyle, ServerViewStyle, ShimmerProps } from './style';

/** A displayed value and what a tap on it does. */
export interface RenderableComponent<Value> {
  value?: Value;
  action?: Action;
}

/** A stretch of a text with a style of its own, counted in UTF-16 units. */
export interface RichTextRange extends ServerTextStyle {
  startIndex?: number;
  /** One past the last unit. */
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
  /** A header's subtitle names its line limit so. */
  numberOfLines?: number;
  showClipboard?: boolean;
  /** What the copy button copies; `text` doesn't stand in for it. */
  clipboardText?: string;
  /** Buttons that follow the text. */
  actionButtons?: RenderableComponent<ButtonValue>[];
  /** Drawn after the text. */
  icon?: ImageValue;
  typographyVariant?: TypographyVariant;
  shimmerDisabled?: boolean;
  shimmerProps?: ShimmerProps;
}

export interface ImageValue {
  /** "ImageValue"; values that the app builds also say "imageValue". */
  type?: string;
  /** Address of the picture. Many addresses stand for a picture or icon that the app brings. */
  source?: string;
  /** A picture of the app's own; never sent by the server. */
  requireSource?: ImageAsset;
  dynamicImageUrl?: string;
  alternateText?: string;
  width?: number;
  height?: number;
  /** Only its margins count where an icon is drawn in place of the picture. */
  style?: ServerViewStyle;
  /** Size and shape of the box around the picture; each counts only beside the other. */
  iconSize?: IconSize;
  containerViewType?: ContainerViewType;
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'center';
  shimmerProps?: ShimmerProps;
}

/** Where the badge of a picture or avatar lies. */
export const ChildImagePosition = sameText(
  'TOP_LEFT',
  'TOP_RIGHT',
  'BOTTOM_LEFT',
  'BOTTOM_RIGHT',
  'CENTER',
);
export type ChildImagePosition = keyof typeof ChildImagePosition;

/** A picture with a small one at its edge. */
export interface ContainerImageValue {
  type: 'ContainerImageValue';
  width?: number;
  height?: number;
  baseImage?: ImageValue;
  /** Its own size also says how far it hangs over the edge. */
  childImage?: ImageValue;
  childImagePosition?: ChildImagePosition;
  /** true when absent. */
  showChildImage?: boolean;
  childImageContainerStyle?: ServerViewStyle;
  /** Shape and border of the box that a card draws around it. */
  containerViewType?: ContainerViewType;
  style?: ServerViewStyle;
}

export interface ButtonValue {
  /** Such as "RichButtonValue"; read by nobody. */
  type?: string;
  buttonViewType?: ButtonViewType;
  title?: string;
  /** What choosing it gives, where the title says it for people: "500" for "₹500". */
  actualTitle?: string;
  /** Stands in for the title while the button is disabled. */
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
  /** Its `visible` shows the placeholder, not the button. */
  shimmerProps?: ShimmerProps;
  buttons?: RenderableComponent<ButtonValue>[];
  timer?: ButtonTimer;
  tag?: RichTextValue;
  toolTipText?: string;
}

/** A countdown whose end the app has stored under `timerKeyType`. */
export interface ButtonTimer {
  clientTimer?: boolean;
  timerKeyType?: string;
  prefix?: { title?: string };
  suffix?: string;
  expiryMessage?: { text?: string };
  endTime?: number;
}

/** A small label. Cards draw `text` with its colours and image, headers draw `richText`. */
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

/** A letter in a coloured box, for people without a picture. */
export interface AvatarValue {
  /** "AvatarValue", or "ContainerAvatarValue" for one with a badge. */
  type?: string;
  /** The name: its first letter is shown, all of it picks the colour. */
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
  /** "HeaderValue"; read by nobody. */
  type?: string;
  titleValue?: {
    type?: string;
    text?: string;
    style?: ServerTextStyle;
    /** Drawn after the title. */
    image?: ImageValue;
    showClipboard?: boolean;
    shimmerDisabled?: boolean;
    shimmerProps?: ShimmerProps;
  };
  subTitleValue?: RichTextValue;
  tagValue?: TagValue;
  /** A press on the header hides or shows what stands below it. */
  collapsible?: boolean;
  /** It starts hidden. */
  collapsed?: boolean;
  actionButton?: RenderableComponent<ButtonValue>;
  style?: ServerViewStyle;
  showActionButton?: boolean;
  showHeader?: boolean;
}
