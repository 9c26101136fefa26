import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { PrimitiveCard } from './card';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ContainerImageValue, ImageValue, RenderableComponent } from './value';
import type { Widget } from './widget';

/** Shows the progress of something as a list of steps. */
export interface StepperWidgetData {
  steps?: StepperStepData[];
  backgroundColor?: string;
  completedProgressColor?: string;
  incompleteProgressColor?: string;
  selectedTextColor?: string;
  unselectedTextColor?: string;
  /** Shown for completed steps that have no picture of their own. */
  completedIcon?: ImageValue;
  /** "LANDSCAPE" puts the steps side by side. */
  orientation?: PrimitiveCard['orientation'];
  /** A `StepperViewType`. */
  stepperViewType?: string;
  /** Runs after a tap anywhere on the steps. */
  stepperWidgetAction?: Action;
}

export interface StepperStepData {
  imageTextData?: {
    image?: ImageValue | ContainerImageValue;
    richImage?: { icon?: ImageValue; text?: string; containerStyle?: ServerViewStyle };
    title?: StepText;
    subTitle?: StepText;
  };
  showCompleted?: boolean;
  /** A `StepperProgressStyle` for the line to the next step. */
  stepperProgressStyle?: string;
  containerBackgroundColor?: string;
  containerBorderColor?: string;
}

interface StepText {
  text?: string;
  style?: ServerTextStyle;
}

export const StepperViewType = sameText('COHORT', 'APPLICATION_STATUS');
export type StepperViewType = keyof typeof StepperViewType;

export const StepperProgressStyle = sameText('DASHED', 'SOLID');
export type StepperProgressStyle = keyof typeof StepperProgressStyle;

/** Steps whose texts are cards. */
export interface StepperWidgetV2Data {
  style?: ServerViewStyle;
  steps?: { iconImage?: ImageValue; card?: RenderableComponent<PrimitiveCard> }[];
  /** Shown below the steps. */
  subWidget?: Widget;
}

export interface CreditScoreData {
  creditScore?: {
    value?: { score?: number; scoreCategory?: string; updatedAtString?: string };
    /** `minValue` is the lowest score of the scale. */
    metadata?: { minValue?: number; primaryColor?: string; secondaryColor?: string };
  };
}
