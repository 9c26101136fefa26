import type { PageFetchArgs } from '@/network/wire/PageFetchArgs';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import { newId } from '@/platform/chance/chance';
import { fetchNetworkTimeoutConfig } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/store/storeRef';
import {
  removePageTimeoutOrErrorState,
  updateExponentialBackoffFactor,
} from '@/platform/ui/UiContextSlice';
import { PAGE_FETCH_PATH } from './apiPaths';
import { pageFetchTimeout } from './callTimeouts';
import type { Endpoint } from './runEndpoint';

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
  onSuccess: ({ clientRefetchPage }) => {
    if (clientRefetchPage) {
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
