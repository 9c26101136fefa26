import type { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { ButtonValue } from './ButtonValue';
import type { ImageValue } from './ImageValue';
import type { RenderableComponent } from './RenderableComponent';
import type { ServerTextStyle, ServerViewStyle } from './ServerStyle';
import type { ShimmerProps } from './ShimmerProps';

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
