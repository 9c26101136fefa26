import type { ButtonValue } from './ButtonValue';
import type { RenderableComponent } from './RenderableComponent';
import type { ServerViewStyle } from './ServerStyle';

export interface ButtonListData {
  buttonList?: RenderableComponent<ButtonValue>[];
  /** Of the row that several buttons stand in. */
  style?: ServerViewStyle;
}
