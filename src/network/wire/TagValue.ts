import type { ButtonValue } from './ButtonValue';
import type { ImageValue } from './ImageValue';
import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerTextStyle, ServerViewStyle } from './ServerStyle';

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
