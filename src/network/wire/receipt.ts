import type { PrimitiveCard, RichCard } from './card';
import type { ImageValue, RenderableComponent } from './value';
import type { FooterWidgetData, NavigationBarData, Widget } from './widget';

/** How a payment stands, in the middle of the page: an animation above a few lines. */
export interface OverlayCard extends Pick<
  PrimitiveCard,
  'type' | 'orientation' | 'superTitle' | 'title' | 'description'
> {
  /** Its `source` is a `LottieType`. */
  icon?: ImageValue & { aspectRatio?: number | string };
  /** A widget, or else a picture, at the foot of the page. */
  footerValue?: Widget;
  footerWidgetData?: FooterWidgetData;
}

/** The widget of a page's `OVERLAY` nudge. */
export interface OverlayNudgeData {
  card?: { value?: OverlayCard };
}

/** A payment in a few lines. */
export type PaymentDetailsValue = Pick<
  PrimitiveCard,
  'superTitle' | 'title' | 'description' | 'tagValue' | 'style'
> & { icon?: ImageValue };

/** The bar of a receipt: all of it, and the strip that it shrinks to. */
export interface ReceiptBarData extends Pick<NavigationBarData, 'closeButton'> {
  /** Holds one payment. */
  collapsedWidget?: Widget<{ renderableComponents?: RenderableComponent<PaymentDetailsValue>[] }>;
  expandedWidget?: Widget<ReceiptData>;
}

export interface ReceiptData {
  /** Each `cardType` has its place on the receipt, or on the picture that is shared of it. */
  renderableComponents?: RenderableComponent<RichCard>[];
  /** Below the receipt. */
  subWidget?: Widget<{ subWidget?: Widget }>;
}
