import type { ButtonSize } from '@/designsystem/button/ButtonSize';
import type { ButtonViewType } from '@/designsystem/button/ButtonViewType';
import type { ImageValue } from './ImageValue';
import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerViewStyle } from './ServerStyle';
import type { ShimmerProps } from './ShimmerProps';

export interface ButtonValue {
  /** Such as "RichButtonValue"; read by nobody. */
  type?: string;
  buttonViewType?: ButtonViewType;
  title?: string;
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
