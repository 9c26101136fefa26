import type { ToastPosition, ToastType } from '@/designsystem/feedback/Snackbar';
import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { DataSyncRequest, DataSyncResponse } from './dataSync';
import type { IntentPayData } from './payment';
import type { OverlayNudgeData } from './receipt';
import type { TrackingContext } from './tracking';
import type { ImageValue } from './value';
import type { FooterWidgetData, Widget } from './widget';

/** The body of a page fetch. */
export interface PageFetchRequest {
  /** Path with its query, as the route or the action names it. */
  pageUri: string;
  requestContext?: Record<string, unknown>;
  /** The screen has fetched this page before. */
  reFetched?: boolean;
  /** Left out when there are none. */
  dataSyncRequests?: DataSyncRequest[];
}

/** One page fetch, as callers hand it to the client. */
export interface PageFetchArgs {
  payload: PageFetchRequest;
  /** A page screen's own fetch: its outcome clears or raises the back-off of the failed page. */
  clientRefetchPage?: boolean;
  /** Doubles the time-out that many times. */
  exponentialBackoffFactor?: number;
  noTimeout?: boolean;
  ignoreMiddlewareRouting?: boolean;
  customHeaders?: Record<string, string>;
}

/** A server page: what the envelope of a page fetch's answer holds. */
export interface PageResponse {
  pageData?: PageData;
  pageMeta?: {
    baseImpressionId?: string;
    /** The user may pull to refresh. */
    refreshPage?: boolean;
  };
  slots?: Slot[];
  dataSyncResponses?: DataSyncResponse[];
}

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

interface IntentCloseNudge {
  closeIntentData?: IntentPayData;
  /** Milliseconds. */
  pageTimeout?: number;
  pageResponse?: PageResponse;
}

/** What a page does by itself when it arrives, by kind. */
export interface PageNudges {
  TOAST?: {
    toastMessage?: string;
    toastImage?: string;
    toastType?: ToastType;
    toastPosition?: ToastPosition;
    floatOffset?: number;
  };
  AUDIO?: { resource?: string };
  /** Shown in a sheet; `action` runs when it closes. */
  BOTTOMSHEET?: { pageResponse?: PageResponse; canDismissBottomSheet?: boolean; action?: Action };
  INTENTCLOSE?: IntentCloseNudge;
  INTENT_CLOSE_NUDGE?: IntentCloseNudge;
  INAPPREVIEW?: { action?: Action };
  /** Drawn over the whole page, once for each id. */
  OVERLAY?: {
    nudgeId?: string;
    widget?: Widget<OverlayNudgeData> & { footer?: { value?: FooterWidgetData } };
  };
}

/** One place in a page: a widget, or tabs that hold slots of their own. */
export interface Slot {
  slotType?: SlotType;
  /** Tells the slot from the others of its page, from one copy of the page to the next. */
  elementId?: string;
  /** Version of the widget's data. */
  dataId?: string;
  layoutParams?: SlotLayoutParams;
  widget?: Widget;
  tabs?: SlotTab[];
  /** Index of the tab to start with. */
  selected?: number;
  /** How the row of tabs looks; "NO_SCROLL" when absent. */
  viewType?: 'SCROLL' | 'NO_SCROLL';
}

/** All but widgets count only for the `tabs` that they may have. */
export const SlotType = sameText('LOGICAL', 'WIDGET', 'TABS', 'TAB_WIDGET', 'TABS_SLOT');
export type SlotType = keyof typeof SlotType;

export interface SlotTab {
  tabValue?: {
    tabTitle?: string;
    icon?: ImageValue;
    selectedIcon?: ImageValue;
    scrollView?: boolean;
  };
  slots?: Slot[];
}

/** How a page, a slot or a list of cards lies in its surroundings. */
export interface LayoutParams {
  backgroundColor?: string;
  /** One to four lengths in the order of CSS, as in "12px 24px". */
  padding?: string;
  margin?: string;
  /** As in "8px"; the single corners are plain numbers. */
  borderRadius?: string;
  borderTopLeftRadius?: number;
  borderTopRightRadius?: number;
  borderBottomLeftRadius?: number;
  borderBottomRightRadius?: number;
  flex?: number;
  elevation?: number;
  [field: string]: unknown;
}

export interface PageLayoutParams extends LayoutParams {
  /** The page's own layout; any other value, or none, is the plain list of slots. */
  pageType?: string;
  /** A split page opens its sheet high up. */
  collapsible?: boolean;
  /** Of an open receipt, without the strip that it shrinks to. */
  headerHeight?: number;
}

export interface SlotLayoutParams extends LayoutParams {
  /** The widget stands below the list, in the bar at the foot of the screen. */
  inBottomBar?: boolean;
}

/** Types of page request contexts that the app sets or reads. */
export const RequestType = sameText(
  'AGGREGATE_CTA',
  'KVUPI__SELECT_BANK_FOR_LINKING',
  'KVUPI__SEND_MONEY',
  'KVBILLS__RECHARGE_PLAN_PAGE',
);

export type RequestType = keyof typeof RequestType;
