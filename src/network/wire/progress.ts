import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { PrimitiveCard } from './card';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ContainerImageValue, ImageValue, RenderableComponent } from './value';
import type { Widget } from './widget';

/** How far something has come, step by step. */
export interface StepperWidgetData {
  steps?: StepperStepData[];
  backgroundColor?: string;
  completedProgressColor?: string;
  incompleteProgressColor?: string;
  selectedTextColor?: string;
  unselectedTextColor?: string;
  /** Marks a completed step without a picture of its own. */
  completedIcon?: ImageValue;
  /** "LANDSCAPE" lays the steps side by side. */
  orientation?: PrimitiveCard['orientation'];
  /** A `StepperViewType`. */
  stepperViewType?: string;
  /** A tap anywhere on the steps. */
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
  /** A `StepperProgressStyle`: the line to the next step. */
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
  /** Below the steps. */
  subWidget?: Widget;
}

export interface CreditScoreData {
  creditScore?: {
    value?: { score?: number; scoreCategory?: string; updatedAtString?: string };
    /** `minValue` is the lowest score of the scale. */
    metadata?: { minValue?: number; primaryColor?: string; secondaryColor?: string };
  };
}
