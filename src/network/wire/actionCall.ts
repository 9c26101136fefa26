import type { Place } from '@/navigation/place';
import type { AnimationType } from '@/navigation/Routes';
import type { MPINPageTypes } from '@/session/appPin';
import type { Action } from './action';
import type { DataSyncRequest, DataSyncType } from './dataSync';
import type { RefreshType } from './pageRoute';
import type { IntentCloseData } from './payment';

/** The body of an action call. */
export interface ActionRequestContext {
  /**
   * The action's type, then its `params`, then the caller's options. A later field replaces an
   * earlier one of the same name.
   */
  actionRequestContext: {
    type: string;
    noTimeout?: boolean;
    qrScannedData?: string;
    [field: string]: unknown;
  };
  dataSyncRequests?: DataSyncRequest[];
}

/**
 * A caller's options for one run of an action. They are also sent in the body of the action's call,
 * including other fields that the caller adds.
 */
export interface ActionRequestParams {
  formData?: Record<string, unknown>;
  /** A `Routes` value. Any other text opens the home route. */
  route?: string;
  /** Replaces the mode in the action. */
  mode?: string | null;
  params?: { mode?: string; [field: string]: unknown };
  /** Runs after this action, or leads back from it. */
  retAction?: Action;
  consentData?: ConsentData;
  canDismissBottomSheet?: boolean;
  mPinPageType?: MPINPageTypes;
  errorScreenType?: string | null;
  navigationMode?: string;
  navigationAnimation?: AnimationType;
  screen?: string;
  intentCloseData?: IntentCloseData;
  refreshPage?: RefreshType | boolean;
  noTimeout?: boolean;
  suppressTimeoutError?: boolean;
  /** The caller handles the answer itself, so the app opens no page for it. */
  ignoreMiddlewareRouting?: boolean;
  /** Keep the call after a network failure, so that the user can send it again. */
  canStoreActionForRetrigger?: boolean;
  [field: string]: unknown;
}

/** Says who agreed, when and where. A form adds its own consent fields to these four. */
export interface ConsentData {
  userIP?: string;
  /** Epoch milliseconds. */
  currentTimeStamp?: number;
  deviceId?: string;
  deviceInfo?: string;
  [field: string]: unknown;
}

/** The arguments of an action call. */
export interface ApiCallArgs {
  /** A text is a body that has already been encrypted. */
  payload: ActionRequestContext | string;
  customHeaders?: Record<string, string>;
  /** Marks a login. Needed because an encrypted payload doesn't show its type. */
  isLogin?: boolean;
  /** Where the user waits for the answer. By default, that is where they are when the call begins. */
  place?: Place;
  /**
   * The data that the call requests for the app's own stores. If the list is given, even an empty
   * one, the data in the answer is stored automatically. Otherwise the caller has to do that.
   */
  dataSyncRequests?: DataSyncRequest[];
  /** The stores that were cleared before the call. They are cleared again when it has ended. */
  clearedStores?: DataSyncType[];
  noTimeout?: boolean;
  /** Show no message after a time-out. */
  suppressTimeoutError?: boolean;
  /** The caller handles the answer itself, so the app opens no page for it. */
  ignoreMiddlewareRouting?: boolean;
  /** Keep these arguments after a network failure, so that the user can send the call again. */
  canStoreActionForRetrigger?: boolean;
  /** The user has sent this call again after a network failure. */
  clientRetriggeredAction?: boolean;
  /** Where the app returns to after the user has replaced a forgotten app PIN. */
  forgotAppPinRetAction?: Action;
}
