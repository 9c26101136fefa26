import type { Action } from './Action';
import type { PageLayoutParams } from './LayoutParams';
import type { PageNudges } from './PageNudges';
import type { TrackingContext } from './Tracking';
import type { Widget } from './Widget';

/** All of a page but its body. */
export interface PageData {
  pageTitle?: string;
  /** Heads the list of slots. */
  pageTitleWidget?: Widget;
  /** The page's own header, in place of the standard one. */
  navigationBar?: Widget;
  footer?: Widget;
  layoutParams?: PageLayoutParams;
  pageNudges?: PageNudges;
  /** Runs in place of going back. */
  hardwareBackAction?: Action;
  trackingContext?: TrackingContext;
  /** Version of the header and footer widgets. */
  pageHash?: string;
  /** Milliseconds for which a copy is shown without asking again. */
  pageTTL?: number;
  /** Milliseconds after which a copy isn't shown any more. */
  hardTTL?: number;
  backTTL?: number;
}
