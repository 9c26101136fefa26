import type { Action } from './Action';
import type { ActionRequestContext } from './ActionRequestContext';
import type { DataSyncRequest } from './DataSyncRequest';

/** One action call, as callers hand it to the client. */
export interface ApiCallArgs {
  /** Text is a body that is encrypted already. */
  payload: ActionRequestContext | string;
  customHeaders?: Record<string, string>;
  /**
   * What the call asks for beside its action. Where this is given, even empty, the answer's data for
   * the app's own stores is put there; else the caller sees to that.
   */
  dataSyncRequests?: DataSyncRequest[];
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
