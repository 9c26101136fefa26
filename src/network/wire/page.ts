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
  /** The path of the page with its query, as in the route or the action. */
  pageUri: string;
  requestContext?: Record<string, unknown>;
  /** The screen has fetched this page before. */
  reFetched?: boolean;
  /** Missing if there are none. */
  dataSyncRequests?: DataSyncRequest[];
}

/** The arguments of a page fetch. */
export interface PageFetchArgs {
  payload: PageFetchRequest;
  /**
   * Set if a page screen fetches its own page. Success clears the stored failure of the page, and a
   * time-out gives the next fetch more time.
   */
  clientRefetchPage?: boolean;
  /** How often the time-out is doubled. */
  exponentialBackoffFactor?: number;
  noTimeout?: boolean;
  ignoreMiddlewareRouting?: boolean;
  customHeaders?: Record<string, string>;
}

/** A page of the server. It is the `RESPONSE` of a page fetch. */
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

/** Everything in a page except its body. */
export interface PageData {
  pageTitle?: string;
  /** Shown above the slots. */
  pageTitleWidget?: Widget;
  /** Replaces the standard header. */
  navigationBar?: Widget;
  footer?: Widget;
  layoutParams?: PageLayoutParams;
  pageNudges?: PageNudges;
  /** Runs when the user presses the back key, which then doesn't close the page. */
  hardwareBackAction?: Action;
  trackingContext?: TrackingContext;
  /** Changes when the header or footer widgets have changed. */
  pageHash?: string;
  /** How long the app shows a copy without asking the server again. In milliseconds. */
  pageTTL?: number;
  /** After this time, the app doesn't show a copy any more. In milliseconds. */
  hardTTL?: number;
  backTTL?: number;
}

interface IntentCloseNudge {
  closeIntentData?: IntentPayData;
  /** Milliseconds. */
  pageTimeout?: number;
  pageResponse?: PageResponse;
}

/** The page asks for these when it arrives. */
export interface PageNudges {
  TOAST?: {
    toastMessage?: string;
    toastImage?: string;
    toastType?: ToastType;
    toastPosition?: ToastPosition;
    floatOffset?: number;
  };
  AUDIO?: { resource?: string };
  /** A page that is shown in a sheet. `action` runs when the sheet closes. */
  BOTTOMSHEET?: { pageResponse?: PageResponse; canDismissBottomSheet?: boolean; action?: Action };
  INTENTCLOSE?: IntentCloseNudge;
  INTENT_CLOSE_NUDGE?: IntentCloseNudge;
  INAPPREVIEW?: { action?: Action };
  /** Shown over the whole page, but only once for each id. */
  OVERLAY?: {
    nudgeId?: string;
    widget?: Widget<OverlayNudgeData> & { footer?: { value?: FooterWidgetData } };
  };
}

/** A part of a page: a widget, or tabs with slots of their own. */
export interface Slot {
  slotType?: SlotType;
  /** Identifies the slot within its page. Stays the same when the page is fetched again. */
  elementId?: string;
  /** Changes when the data of the widget has changed. */
  dataId?: string;
  layoutParams?: SlotLayoutParams;
  widget?: Widget;
  tabs?: SlotTab[];
  /** Index of the tab that is open at first. */
  selected?: number;
  /** How the row of tabs looks. The default is "NO_SCROLL". */
  viewType?: 'SCROLL' | 'NO_SCROLL';
}

/** The app uses slots of all types except WIDGET only for their `tabs`. */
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

/** The background, spacing and shape of a page, a slot or a list of cards. */
export interface LayoutParams {
  backgroundColor?: string;
  /** One to four lengths in the order of CSS, as in "12px 24px". */
  padding?: string;
  margin?: string;
  /** For example "8px". The fields for single corners are numbers. */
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
  /**
   * The name of a special layout. Without it, or with an unknown name, the page is a list of slots.
   */
  pageType?: string;
  /** For a split page: its sheet starts in the higher position. */
  collapsible?: boolean;
  /** For a receipt: its height when it is open, without the strip that it shrinks to. */
  headerHeight?: number;
}

export interface SlotLayoutParams extends LayoutParams {
  /** Shows the widget in the bar at the bottom of the screen, not in the list. */
  inBottomBar?: boolean;
}

/** The types of page request contexts that the app uses. */
export const RequestType = sameText(
  'AGGREGATE_CTA',
  'KVUPI__SELECT_BANK_FOR_LINKING',
  'KVUPI__SEND_MONEY',
  'KVBILLS__RECHARGE_PLAN_PAGE',
);

export type RequestType = keyof typeof RequestType;
