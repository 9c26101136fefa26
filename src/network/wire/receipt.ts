import type { PrimitiveCard, RichCard } from './card';
import type { ImageValue, RenderableComponent } from './value';
import type { FooterWidgetData, NavigationBarData, Widget } from './widget';

/** The state of a payment in the middle of the page: an animation above a few lines of text. */
export interface OverlayCard extends Pick<
  PrimitiveCard,
  'type' | 'orientation' | 'superTitle' | 'title' | 'description'
> {
  /** Its `source` is a `LottieType`. */
  icon?: ImageValue & { aspectRatio?: number | string };
  /** A widget at the bottom of the page. Without it, the picture of `footerWidgetData` is shown. */
  footerValue?: Widget;
  footerWidgetData?: FooterWidgetData;
}

/** The widget of a page's `OVERLAY` nudge. */
export interface OverlayNudgeData {
  card?: { value?: OverlayCard };
}

/** A short description of a payment. */
export type PaymentDetailsValue = Pick<
  PrimitiveCard,
  'superTitle' | 'title' | 'description' | 'tagValue' | 'style'
> & { icon?: ImageValue };

/** The navigation bar of a receipt page: the open receipt, and the strip that it shrinks to. */
export interface ReceiptBarData extends Pick<NavigationBarData, 'closeButton'> {
  /** Contains one payment. */
  collapsedWidget?: Widget<{ renderableComponents?: RenderableComponent<PaymentDetailsValue>[] }>;
  expandedWidget?: Widget<ReceiptData>;
}

export interface ReceiptData {
  /**
   * The `cardType` of a card decides where it is shown, on the receipt or on the picture for
   * sharing.
   */
  renderableComponents?: RenderableComponent<RichCard>[];
  /** Shown below the receipt. */
  subWidget?: Widget<{ subWidget?: Widget }>;
}
