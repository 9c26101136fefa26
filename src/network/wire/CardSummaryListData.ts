import type { PrimitiveCard } from './CardValue';
import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerViewStyle } from './ServerStyle';

export interface CardSummaryListData {
  renderableComponents?: RenderableComponent<PrimitiveCard>[];
  /** "LANDSCAPE" is a strip, "GRID" has columns; any other list runs down the page. */
  orientation?: PrimitiveCard['orientation'];
  numGridColumns?: number;
  containerStyle?: ServerViewStyle;
  gap?: number;
  /** Between the columns of a grid. */
  colGap?: number;
  /** Its title stands in for the cards. */
  failCard?: { value?: { style?: ServerViewStyle; title?: RichTextValue } };
}
