import type { ActionResponseContext } from './ActionResponseContext';
import type { DataSyncResponse } from './DataSyncResponse';
import type { TrackingContext } from './Tracking';

/** What the envelope of an action call's answer holds. */
export interface ActionResponse {
  /** Only then are the data-sync answers used. */
  actionSuccess?: boolean;
  actionResponseContext?: ActionResponseContext;
  trackingContext?: TrackingContext;
  dataSyncResponses?: DataSyncResponse[];
  errorMessage?: string;
}
