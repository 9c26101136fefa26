import { useState } from 'react';
import { whenUserIsAt, type Place } from '@/navigation/place';
import { Aapi } from '@/network/client/Aapi';
import type { CallFailure } from '@/network/client/dynamicBaseQuery';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { PageResponse } from '@/network/wire/page';
import { currentState, dispatch, whenInState } from '@/platform/storeRef';
import { setPageTimeoutOrErrorState } from '@/platform/ui/UiContextSlice';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import { openPageForView } from '@/serverPages/actions/navigationCases';
import { watchForReset } from '@/session/session';
import { writePage } from '../cache/pageCache';
import { isUsablePage } from './createPageFetch';
import { addressOf, type PageAddress } from './PageAddress';

export interface PrefetchAndNavigate {
  /**
   * Fetches the page of a navigation action before it opens the page's screen, so that the screen
   * needs no loader. If this fails, `onError` is called once. Both wait until the user is back on
   * the calling screen. Closing that screen cancels them.
   */
  triggerPreFetchAndNavigate: Trigger;
  loading: boolean;
  /** The last failure. A later success doesn't clear it. */
  error: ErrorScreenType | null;
}

type Trigger = (
  action: Action,
  onError: (error: ErrorScreenType) => void,
  options?: ActionRequestParams,
) => void;

/** `place` is where the calling screen is. */
export function usePrefetchAndNavigate(place: Place | undefined): PrefetchAndNavigate {
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState<ErrorScreenType | null>(null);

  async function fetchAndOpen(...[action, onError, options]: Parameters<Trigger>): Promise<void> {
    const wasReset = watchForReset();
    setLoading(true);
    const failure = await prefetch(action, wasReset);
    if (!(await whenUserIsAt(place)) || wasReset()) {
      return;
    }
    setLoading(false);
    if (failure) {
      setError(failure);
      onError(failure);
    } else {
      const navigationMode = options?.mode ?? action.params?.mode;
      await openPageForView(action, { ...options, navigationMode });
    }
  }

  return {
    triggerPreFetchAndNavigate: (...run) => void fetchAndOpen(...run),
    loading,
    error,
  };
}

/** Fetches the page into the cache, where its screen will find it. Returns the failure, if any. */
async function prefetch(
  { type, url, params }: Action,
  wasReset: () => boolean,
): Promise<ErrorScreenType | undefined> {
  if (type !== 'NAVIGATION' || !url) {
    return 'SOMETHING_WENT_WRONG_GO_BACK';
  }
  const address = addressOf(url, { requestContext: params?.requestContext });
  const { page, failure } = await fetchWhileOnline(address);
  if (wasReset()) {
    return undefined;
  }
  if (!page) {
    if (failure !== 'NO_INTERNET') {
      const { requestContext } = address;
      dispatch(setPageTimeoutOrErrorState({ url, requestContext, exponentialBackoffFactor: 0 }));
    }
    return failure;
  }
  try {
    await writePage(address.path, page, address.query, address.requestContext, true);
    return undefined;
  } catch {
    return 'SOMETHING_WENT_WRONG_GO_BACK';
  }
}

/** Fetches the page without a time-out. Instead, it gives up when the connection is lost. */
async function fetchWhileOnline({
  pageUri,
  path,
  requestContext,
}: PageAddress): Promise<{ page?: PageResponse; failure?: ErrorScreenType }> {
  if (!currentState()?.Device.activeInternetConnection) {
    return { failure: 'NO_INTERNET' };
  }
  const { initiate, select } = Aapi.endpoints.fetchPage;
  const call = dispatch(
    initiate({
      payload: { pageUri, requestContext },
      noTimeout: true,
      ignoreMiddlewareRouting: true,
    }),
  );
  const readCall = select({ requestId: call.requestId, fixedCacheKey: undefined });
  const { data, error, isLoading } = await whenInState((state) => {
    const result = readCall(state);
    return result.isLoading && state.Device.activeInternetConnection ? undefined : result;
  });
  call.reset();
  const page = data?.RESPONSE;
  if (page && isUsablePage(path, page)) {
    return { page };
  }
  if (isLoading || (error && !currentState()?.Device.activeInternetConnection)) {
    return { failure: 'NO_INTERNET' };
  }
  const hasTimedOut = (error as CallFailure | undefined)?.name === 'AbortError';
  return { failure: hasTimedOut ? 'LOW_CONNECTIVITY' : 'SOMETHING_WENT_WRONG' };
}
