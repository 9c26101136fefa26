import { sameText } from '@/platform/text/sameText';
import type { SubmitButtonData } from './form';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ImageValue, RenderableComponent, RichTextValue, TagValue } from './value';

/** Items that the user can swipe through. One or a few of them are in front. */
export interface CarouselWidgetData {
  renderableComponents?: CarouselItem[];
  /** A `CarouselBehaviour`. */
  carouselBehaviour?: string;
  /** A `CarouselScrollType`. */
  carouselScrollType?: string;
  gap?: number;
  containerStyle?: ServerViewStyle;
  /** For banners: the first one follows after the last one. */
  infiniteScrollable?: boolean;
  /** For banners: milliseconds until the next one. */
  timer?: number;
  /** The next four fields are for "GLIDE_DECK". */
  loop?: boolean;
  autoPlay?: boolean;
  /** Milliseconds. */
  autoPlayInterval?: number;
  stopAutoScrollOnInteraction?: boolean;
}

export type CarouselItem = RenderableComponent<CarouselItemValue>;

/** Each kind of carousel uses only its own fields. */
interface CarouselItemValue extends PictureItemValue, FilmItemValue, ProgressItemValue {
  /** "PROGRESS_WIDGET". All other items are pictures. */
  viewType?: string;
}

export interface PictureItemValue {
  primaryImage?: CarouselImage;
  componentTitle?: RichTextValue;
  /** Shown above the carousel while the item is in front, or on top of the picture in a stack. */
  bannerImage?: ImageValue;
}

export interface CarouselImage extends ImageValue {
  /** Width divided by height, as a number or a text. */
  aspectRatio?: number | string;
}

export interface FilmItemValue {
  /** Address of the film. */
  videoSrc?: string;
  /** Shown until the film appears. */
  thumbnail?: ImageValue;
  /** Width divided by height, as a number or a text. */
  aspectRatio?: number | string;
  /** Share of the window's width, from 0 to 1. The value of the first item is used for all. */
  windowWidthPercentage?: number;
  showShadow?: boolean;
  overlayTitle?: { text?: string; style?: ServerTextStyle };
}

export interface ProgressItemValue {
  title?: RichTextValue;
  description?: RichTextValue;
  progress?: AnimatedProgressBarData;
  submitButton?: SubmitButtonData;
  tagValue?: TagValue;
  subText?: RichTextValue;
}

/** A gauge with a text in the middle. */
export interface AnimatedProgressBarData {
  /** Key of an animation in the app. Its frames 0 to 60 fill the gauge. */
  asset?: string;
  /** The default is 0. */
  minValue?: number;
  /** The default is 100. */
  maxValue?: number;
  /** The default is 0. */
  currentValue?: number;
  minValueString?: RichTextValue;
  maxValueString?: RichTextValue;
  title?: RichTextValue;
  description?: RichTextValue;
  bottomIcon?: ImageValue;
}

export const CarouselScrollType = sameText('AUTO', 'SNAP', 'VIDEO_SNAP');
export type CarouselScrollType = keyof typeof CarouselScrollType;

export const CarouselBehaviour = sameText(
  'DYNAMIC_SNAP',
  'ANIMATED_GLIDE_DECK',
  'GLIDE_DECK',
  'MULTIPLE',
  'MULTI_BANNER',
  'STACK',
);
export type CarouselBehaviour = keyof typeof CarouselBehaviour;
