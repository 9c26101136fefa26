import type { AnimationType, TransactionMode } from '@/navigation/Routes';
import type { MPINPageTypes } from '@/session/appPin';
import type { Action } from './action';
import type { IntentCloseData } from './payment';
import type { SearchWidgetData } from './search';

/** The parameters of a screen that shows a page of the server. */
export interface PageRouteParams {
  /** The path of the page with its query. The path without the query is the key of the route. */
  url: string;
  /** A `ScreenType`, which says how the page is shown. */
  screenType?: string;
  /** The `params` of the action that opened the page. */
  requestParams?: Record<string, unknown>;
  /** Sent to the server with each fetch of the page. */
  requestContext?: Record<string, unknown>;
  screenParams?: Record<string, unknown>;
  /** `true` means a soft refresh, and `false` none. */
  refreshPage?: RefreshType | boolean;
  noTimeout?: boolean;
  /** The page has failed before, so its fetch gets a longer time-out. */
  clientRefetchPage?: boolean;
  /** The scanner in the page keeps its camera off until the app has been in the background once. */
  closeCamera?: boolean;
  /** The page opens the full-screen scanner. */
  showScanner?: boolean;
  errorScreenType?: string;
  MPINPageType?: MPINPageTypes;
  navigationMode?: string;
  navigationAnimation?: AnimationType;
  hideNativeNavbar?: boolean;
  /** Set for the pages of the bottom tabs. */
  isBottomBar?: boolean;
  /** Set for all pages that were opened from an in-app notification. */
  isInAppNotification?: boolean;
  /** If `false`, the user can't close the sheet. */
  canDismissBottomSheet?: boolean;
  /** The tab to show, if the route has tabs. */
  screen?: string;
  retAction?: Action;
  intentCloseData?: IntentCloseData;
  /** The data of the search screen. */
  searchWidgetData?: SearchWidgetData;
  /** The kind of payment that the status page carries out. */
  transactionMode?: TransactionMode;
  /** Called with the `params` of each message from the web page on the screen. */
  onScreenCloseCallback?: (params: Record<string, unknown>) => void;
}

/**
 * Says what happens to the app's copy of a page: a hard refresh drops it before the fetch, a soft
 * refresh shows it during the fetch, and without a refresh the copy is enough.
 */
export type RefreshType = 'HARD_REFRESH' | 'SOFT_REFRESH' | 'NO_REFRESH';
