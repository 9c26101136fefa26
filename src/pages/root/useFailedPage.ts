import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { currentState, dispatch } from '@/platform/store/storeRef';
import { setPageTimeoutOrErrorState, type FailedPage } from '@/platform/ui/UiContextSlice';

import type { PageRouteParams } from '@/network/wire/PageRouteParams';

/** Keeps the page in front whose fetch failed, for the "Retry" of its error screen. */
export function useFailedPage(params: PageRouteParams, hasFailed: boolean): void {
  const isInFront = useIsFocused();
  const keep = useEffectEvent(() => {
    const held = currentState()?.UiContext.pageErrorOrTimeoutState;
    dispatch(setPageTimeoutOrErrorState(failedPage(params, held)));
  });

  useEffect(() => {
    if (isInFront && hasFailed) {
      keep();
    }
  }, [isInFront, hasFailed]);
}

/** The time-out of a page that fails again and again has grown by then. */
export function failedPage(params: PageRouteParams, held: FailedPage | undefined): FailedPage {
  const { url, requestContext, requestParams, refreshPage, screenType } = params;
  const factor = held?.url === url ? held.exponentialBackoffFactor : undefined;
  return {
    url,
    requestContext,
    requestParams,
    refreshPage,
    screenType,
    exponentialBackoffFactor: factor ?? 0,
  };
}
