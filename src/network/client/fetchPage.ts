import type { ResponseEnvelope } from '@/network/wire/answer';
import type { PageFetchArgs, PageResponse } from '@/network/wire/page';
import { newId } from '@/platform/chance';
import type { NetworkTimeoutConfig } from '@/platform/remoteConfig/defaults/networkSettings';
import { fetchNetworkTimeoutConfig } from '@/platform/remoteConfig/getters';
import { currentState, dispatch } from '@/platform/storeRef';
import {
  removePageTimeoutOrErrorState,
  updateExponentialBackoffFactor,
} from '@/platform/ui/UiContextSlice';
import { PAGE_FETCH_PATH } from './apiPaths';
import type { Endpoint } from './endpoint';

/** Fetches a server page. */
export const fetchPage: Endpoint<PageFetchArgs, ResponseEnvelope<PageResponse>> = {
  request: (args) => ({
    url: PAGE_FETCH_PATH,
    method: 'POST',
    body: args.payload,
    headers: {
      'x-nr-page-uri': args.payload.pageUri,
      'x-request-id': newId(),
      ...args.customHeaders,
    },
    timeout: pageFetchTimeout(args, fetchNetworkTimeoutConfig()),
  }),
  onSuccess: ({ clientRefetchPage, payload: { pageUri } }) => {
    // Another page may have failed. Its "Retry" button needs what is stored about it.
    if (clientRefetchPage && currentState()?.UiContext.pageErrorOrTimeoutState?.url === pageUri) {
      dispatch(removePageTimeoutOrErrorState());
    }
  },
  onFailure: ({ clientRefetchPage, payload: { pageUri } }, { status }) => {
    if (clientRefetchPage && status === 'TIMEOUT_ERROR' && pageUri) {
      const timeoutConfigs = fetchNetworkTimeoutConfig();
      dispatch(updateExponentialBackoffFactor({ pageUri, timeoutConfigs }));
    }
  },
  report: {
    subType: 'PAGE_FETCH',
    when: 'failed',
    params: ({ payload: { pageUri } }) => ({ pageUri }),
  },
};

/** The time-out of a page doubles each time that it was exceeded. */
export function pageFetchTimeout(
  { payload, noTimeout, exponentialBackoffFactor = 0 }: PageFetchArgs,
  config: NetworkTimeoutConfig,
): number | undefined {
  const isLimited =
    config.enableTimeouts &&
    !noTimeout &&
    !config.EXCLUDE_TIMEOUT_PAGE_FETCH_URLS.includes(payload.pageUri);
  return isLimited
    ? config.API_TIMEOUT_BASE_CONFIGS.PAGE_FETCH_TIMEOUT * 2 ** exponentialBackoffFactor
    : undefined;
}
