import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { PermissionCard, PrimitiveCard } from './card';
import type { CarouselImage } from './carousel';
import type { ServerViewStyle } from './style';
import type { ButtonValue, ImageValue, RenderableComponent } from './value';

/** Pictures that can be tapped, in a row or a grid. */
export interface BannerWidgetData {
  renderableComponents?: RenderableComponent<CarouselImage>[];
  /** A `BannerListViewType`; "REGULAR" when absent or unknown. */
  bannerListViewType?: string;
  /** One row when absent. */
  numGridColumns?: number;
  gap?: number;
  containerStyle?: ServerViewStyle;
}

/** How the pictures get their size. */
export const BannerListViewType = sameText('REGULAR', 'FULL_SCREEN', 'GRID_LIST');
export type BannerListViewType = keyof typeof BannerListViewType;

/** Tiles of different sizes that fill one rectangle. */
export interface BentoGridData {
  noOfRows?: number;
  noOfColumns?: number;
  /** Between two cells. */
  gutter?: number;
  cardsData?: BentoCard[];
  style?: ServerViewStyle;
}

export interface BentoCard extends RenderableComponent<BentoValue> {
  cardSpan?: {
    /** Spelt so, and counted from 0. */
    statingRow?: number;
    statingCol?: number;
    rowSpan?: number;
    columnSpan?: number;
  };
}

/** A picture, or an animation of the app: `type` "LottieValue" with a `LOTTIE_SOURCE_TYPE`. */
export type BentoValue = ImageValue;

/** The user's card, with what can be done with it. */
export interface CreditCardWidgetData {
  /** "ACTIVE_CARD" lays the button over the picture. */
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

/** Films of the film service, by their ids. */
export interface VideoCardData {
  renderableComponents?: RenderableComponent<{ video?: { videoId?: string } }>[];
}

/** A picture that may say how long it still holds. */
export interface ProductAnnouncementData {
  announcement?: {
    value?: { imageValue?: ImageValue; title?: string; timerValue?: TimerValue };
  };
}

export interface TimerValue {
  /** Epoch milliseconds; without it there is no countdown. */
  endTime?: number;
  /** Milliseconds left when the server made the page. */
  timeRemaining?: number;
  textSize?: number;
  textColor?: string;
  bgColor?: string;
}

/** The permissions that a feature needs, and the way on once they are given. */
export interface PermissionsListData {
  renderableComponents?: RenderableComponent<PermissionCard>[];
  submitButton?: { value?: ButtonValue; action?: Action };
}
