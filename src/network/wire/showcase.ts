import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { PermissionCard, PrimitiveCard } from './card';
import type { CarouselImage } from './carousel';
import type { ServerViewStyle } from './style';
import type { ButtonValue, ImageValue, RenderableComponent } from './value';

/** Pictures that can be tapped, in a row or a grid. */
export interface BannerWidgetData {
  renderableComponents?: RenderableComponent<CarouselImage>[];
  /** A `BannerListViewType`. The default is "REGULAR". */
  bannerListViewType?: string;
  /** Without it, the pictures are in one row. */
  numGridColumns?: number;
  gap?: number;
  containerStyle?: ServerViewStyle;
}

/** How the size of the pictures is computed. */
export const BannerListViewType = sameText('REGULAR', 'FULL_SCREEN', 'GRID_LIST');
export type BannerListViewType = keyof typeof BannerListViewType;

/** Tiles of different sizes that fill one rectangle. */
export interface BentoGridData {
  noOfRows?: number;
  noOfColumns?: number;
  /** The space between two cells. */
  gutter?: number;
  cardsData?: BentoCard[];
  style?: ServerViewStyle;
}

export interface BentoCard extends RenderableComponent<BentoValue> {
  cardSpan?: {
    /** The first row and column are 0. The server uses these misspelt names. */
    statingRow?: number;
    statingCol?: number;
    rowSpan?: number;
    columnSpan?: number;
  };
}

/**
 * A picture. With the `type` "LottieValue", it is an animation of the app that a
 * `LOTTIE_SOURCE_TYPE` names.
 */
export type BentoValue = ImageValue;

/** The user's credit card, and what the user can do with it. */
export interface CreditCardWidgetData {
  /** "ACTIVE_CARD" shows the button on top of the picture. */
  viewType?: string;
  style?: ServerViewStyle;
  primaryImage?: ImageValue;
  cardActionButton?: RenderableComponent<ButtonValue>;
  subWidget?: {
    data?: {
      gap?: number;
      renderableComponents?: RenderableComponent<ImageValue | PrimitiveCard>[];
    };
  };
}

/** One card that can be tapped as a whole. */
export interface CardWidgetData {
  card?: RenderableComponent<PrimitiveCard>;
}

/** Videos of a video service. */
export interface VideoCardData {
  renderableComponents?: RenderableComponent<{ video?: { videoId?: string } }>[];
}

/** A picture that may have a countdown. */
export interface ProductAnnouncementData {
  announcement?: {
    value?: { imageValue?: ImageValue; title?: string; timerValue?: TimerValue };
  };
}

export interface TimerValue {
  /** In epoch milliseconds. Without it, there is no countdown. */
  endTime?: number;
  /** How many milliseconds were left when the server created the page. */
  timeRemaining?: number;
  textSize?: number;
  textColor?: string;
  bgColor?: string;
}

/** The permissions that a feature needs, and the button with which the user continues. */
export interface PermissionsListData {
  renderableComponents?: RenderableComponent<PermissionCard>[];
  submitButton?: { value?: ButtonValue; action?: Action };
}
