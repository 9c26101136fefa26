import { sameText } from '@/platform/text/sameText';
import type { SubmitButtonData } from './form';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ImageValue, RenderableComponent, RichTextValue, TagValue } from './value';

/** Items of which one, or a few, are in front. */
export interface CarouselWidgetData {
  renderableComponents?: CarouselItem[];
  /** A `CarouselBehaviour`. */
  carouselBehaviour?: string;
  /** A `CarouselScrollType`. */
  carouselScrollType?: string;
  gap?: number;
  containerStyle?: ServerViewStyle;
  /** Banners: the first one follows the last one. */
  infiniteScrollable?: boolean;
  /** Banners: milliseconds between two steps. */
  timer?: number;
  /** The rest is for "GLIDE_DECK". */
  loop?: boolean;
  autoPlay?: boolean;
  /** Milliseconds. */
  autoPlayInterval?: number;
  stopAutoScrollOnInteraction?: boolean;
}

export type CarouselItem = RenderableComponent<CarouselItemValue>;

/** Each kind of carousel reads its own fields. */
interface CarouselItemValue extends PictureItemValue, FilmItemValue, ProgressItemValue {
  /** "PROGRESS_WIDGET", or a picture. */
  viewType?: string;
}

export interface PictureItemValue {
  primaryImage?: CarouselImage;
  componentTitle?: RichTextValue;
  /** Above the carousel while the item is in front; over the picture in a stack. */
  bannerImage?: ImageValue;
}

export interface CarouselImage extends ImageValue {
  /** Width by height; also sent as a text. */
  aspectRatio?: number | string;
}

export interface FilmItemValue {
  /** Address of the film. */
  videoSrc?: string;
  /** Shown until the film is. */
  thumbnail?: ImageValue;
  /** Width by height; also sent as a text. */
  aspectRatio?: number | string;
  /** Share of the window's width; that of the first item counts for all. */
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

/** A gauge with a text in its middle. */
export interface AnimatedProgressBarData {
  /** Key of an animation of the app, whose frames 0 to 60 fill the gauge. */
  asset?: string;
  /** 0 when absent. */
  minValue?: number;
  /** 100 when absent. */
  maxValue?: number;
  /** 0 when absent. */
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
