import type { AnimationType } from '@/navigation/Routes';
import type { MPINPageTypes } from '@/session/appPin';
import type { Action } from './action';
import type { DataSyncRequest, DataSyncType } from './dataSync';
import type { RefreshType } from './pageRoute';
import type { IntentCloseData } from './payment';

/** The body of an action call. */
export interface ActionRequestContext {
  /** The action's type, then its `params`, then the caller's options: a later field wins. */
  actionRequestContext: {
    type: string;
    noTimeout?: boolean;
    qrScannedData?: string;
    [field: string]: unknown;
  };
  dataSyncRequests?: DataSyncRequest[];
}

/**
 * A caller's options for one run of an action. All of them, further fields of the caller's own
 * included, also travel in the body of the action's call.
 */
export interface ActionRequestParams {
  formData?: Record<string, unknown>;
  /** A `Routes` value; anything else opens the home route. */
  route?: string;
  /** Wins over the mode that the action names. */
  mode?: string | null;
  params?: { mode?: string; [field: string]: unknown };
  /** Runs, or is returned to, after this action. */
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
  /** The caller acts on the answer itself. */
  ignoreMiddlewareRouting?: boolean;
  /** After a network failure the call is kept, so that the user can send it again. */
  canStoreActionForRetrigger?: boolean;
  [field: string]: unknown;
}

/** Who agreed, when and where; a form's own consent fields come beside these four. */
export interface ConsentData {
  userIP?: string;
  /** Epoch milliseconds. */
  currentTimeStamp?: number;
  deviceId?: string;
  deviceInfo?: string;
  [field: string]: unknown;
}

/** One action call, as callers hand it to the client. */
export interface ApiCallArgs {
  /** Text is a body that is encrypted already. */
  payload: ActionRequestContext | string;
  customHeaders?: Record<string, string>;
  /** An encrypted payload doesn't show that it signs the user in. */
  isLogin?: boolean;
  /**
   * What the call asks for beside its action. Where this is given, even empty, the answer's data for
   * the app's own stores is put there; else the caller sees to that.
   */
  dataSyncRequests?: DataSyncRequest[];
  /** Stores that were cleared before the call, and are cleared again when it has ended. */
  clearedStores?: DataSyncType[];
  noTimeout?: boolean;
  /** No message to the user after a time-out. */
  suppressTimeoutError?: boolean;
  /** The answer leads nowhere by itself: the caller acts on it. */
  ignoreMiddlewareRouting?: boolean;
  /** After a network failure this record is kept to be sent again. */
  canStoreActionForRetrigger?: boolean;
  /** This call is such a repeat. */
  clientRetriggeredAction?: boolean;
  /** Where the forgotten-app-PIN flow returns to. */
  forgotAppPinRetAction?: Action;
}
