import type { AnimationType, TransactionMode } from '@/navigation/Routes';
import type { MPINPageTypes } from '@/session/appPin';
import type { Action } from './action';
import type { IntentCloseData } from './payment';
import type { SearchWidgetData } from './search';

/** The parameters of a screen that shows a server page. */
export interface PageRouteParams {
  /** Path of the page with its query; its path alone is the key of the route. */
  url: string;
  /** A `ScreenType`: how the page is drawn. */
  screenType?: string;
  /** The `params` of the action that opened the page. */
  requestParams?: Record<string, unknown>;
  /** Goes to the server with every fetch of the page. */
  requestContext?: Record<string, unknown>;
  screenParams?: Record<string, unknown>;
  /** true asks for a soft refresh, false for none. */
  refreshPage?: RefreshType | boolean;
  noTimeout?: boolean;
  /** The page failed before: its fetch gets the longer time-out. */
  clientRefetchPage?: boolean;
  /** The page's scanner leaves its camera off until the app has been away once. */
  closeCamera?: boolean;
  /** The page opens the full-screen scanner. */
  showScanner?: boolean;
  errorScreenType?: string;
  MPINPageType?: MPINPageTypes;
  navigationMode?: string;
  navigationAnimation?: AnimationType;
  hideNativeNavbar?: boolean;
  /** Set on the pages of the bottom tabs. */
  isBottomBar?: boolean;
  /** Set on every page that an in-app notification leads to. */
  isInAppNotification?: boolean;
  /** false keeps the user from closing the sheet. */
  canDismissBottomSheet?: boolean;
  /** Tab to show, where the route holds tabs. */
  screen?: string;
  retAction?: Action;
  intentCloseData?: IntentCloseData;
  /** What the search screen searches. */
  searchWidgetData?: SearchWidgetData;
  /** What kind of payment the status page carries out. */
  transactionMode?: TransactionMode;
  /** Hears the `params` of each message that the web page on the screen sends. */
  onScreenCloseCallback?: (params: Record<string, unknown>) => void;
}

/** How a page request treats a copy at hand: drops it, shows it and fetches too, or is content. */
export type RefreshType = 'HARD_REFRESH' | 'SOFT_REFRESH' | 'NO_REFRESH';
