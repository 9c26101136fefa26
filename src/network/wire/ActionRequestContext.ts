import type { DataSyncRequest } from './DataSyncRequest';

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
