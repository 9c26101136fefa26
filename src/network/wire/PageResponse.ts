import type { DataSyncResponse } from './DataSyncResponse';
import type { PageData } from './PageData';
import type { Slot } from './Slot';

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
