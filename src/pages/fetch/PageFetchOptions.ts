import type { DataSyncRequest } from '@/network/wire/DataSyncRequest';
import type { PageFetchArgs } from '@/network/wire/PageFetchArgs';
import type { RefreshType } from '@/network/wire/RefreshType';

/** How a screen wants its page; all of it may be left out. */
export interface PageFetchOptions extends Pick<
  PageFetchArgs,
  'exponentialBackoffFactor' | 'noTimeout' | 'ignoreMiddlewareRouting'
> {
  requestContext?: Record<string, unknown>;
  /** The parameters of the action that opened the page. Their own `requestContext` counts first. */
  requestParams?: Record<string, unknown>;
  /** Asked for beside what every page asks for. */
  dataSyncRequests?: readonly DataSyncRequest[];
  /** Without one, only a missing, other or outdated copy is fetched. */
  refreshType?: RefreshType;
  /**
   * A repeat: a page that is never cached stays as it is. Left out, it is one when the screen holds
   * a network answer for the same page.
   */
  reFetched?: boolean;
}
