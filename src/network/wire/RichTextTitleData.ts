import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerViewStyle } from './ServerStyle';

export interface RichTextTitleData {
  renderableComponents?: RenderableComponent<RichTextValue>[];
  /** "PORTRAIT" puts the texts below each other, anything else side by side. */
  orientation?: string;
  containerStyle?: ServerViewStyle;
}
