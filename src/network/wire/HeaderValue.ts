import type { ButtonValue } from './ButtonValue';
import type { ImageValue } from './ImageValue';
import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerTextStyle, ServerViewStyle } from './ServerStyle';
import type { ShimmerProps } from './ShimmerProps';
import type { TagValue } from './TagValue';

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
