import type { DataSyncRequest } from './DataSyncRequest';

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
