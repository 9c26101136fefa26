import type { ImageValue } from './ImageValue';
import type { RenderableComponent } from './RenderableComponent';
import type { RichTextValue } from './RichTextValue';
import type { ServerViewStyle } from './ServerStyle';
import type { ShimmerProps } from './ShimmerProps';

export type ButtonViewType =
  | 'SOLID'
  | 'OUTLINE'
  | 'LINK'
  | 'SOLID_SECONDARY'
  | 'SWIPE'
  | 'SEARCH_BUTTON'
  | 'REWARD_BALANCE'
  /** Opens the menu of `buttons`. */
  | 'EXPANDABLE'
  /** Shown only while the timer that it names runs. */
  | 'TIMER_BUTTON'
  /** Shows `toolTipText`. */
  | 'TOOLTIP'
  /** Carries `tag` on its upper edge. */
  | 'WITH_TAG';

export interface ButtonValue {
  /** Such as "RichButtonValue"; read by nobody. */
  type?: string;
  buttonViewType?: ButtonViewType;
  title?: string;
  /** Stands in for the title while the button is disabled. */
  disabledTitle?: string;
  disabled?: boolean;
  image?: ImageValue;
  buttonSize?: 'LARGE' | 'SMALL';
  buttonColor?: string;
  buttonTextColor?: string;
  buttonTextSize?: number;
  buttonTextWeight?: string;
  buttonTextLineHeight?: number;
  borderRadius?: number;
  style?: ServerViewStyle;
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
