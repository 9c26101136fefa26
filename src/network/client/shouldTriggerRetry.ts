import { nativeModule } from '@/native/nativeModule';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { enableTraceRouting, fetchNetworkTimeoutConfig } from '@/platform/remoteConfig/getters';
import { isAndroid } from '@/platform/system/platform';
import { ACTION_PATH } from './apiPaths';
import type { CallFailure, CallRequest } from './dynamicBaseQuery';
import { NETWORK_FAILURE, NO_INTERNET } from './fetchFn';

/** Actions that aren't repeated after a time-out, because they may have taken effect. */
const EXCLUDED_ACTION_LIST_FOR_RETRY = ['SEND_MONEY_SUBMIT'];

/** Decides whether a request is repeated, and reports the decision. */
export function shouldTriggerRetry(
  failure: CallFailure,
  request: CallRequest,
  failedAttempts: number,
): boolean {
  const { retryEnabled, retryCount } = fetchNetworkTimeoutConfig().networkRetryValue;
  const retryTriggered =
    retryEnabled &&
    failedAttempts <= retryCount &&
    (isFetchNetworkError(failure) ||
      (failure.status === 'TIMEOUT_ERROR' && !isExcludedAction(request)));
  reportEvent('NETWORK_PERF', EVENT_TYPE.NETWORK_RETRY, ['Relic'], {
    attempt: failedAttempts,
    retryTriggered,
    url: request.url,
    actionType: bodyOf(request).actionRequestContext?.type,
    pageUri: bodyOf(request).pageUri,
    error: errorText(failure),
    x_request_id: request.headers?.['x-request-id'],
  });
  return retryTriggered;
}

function isExcludedAction(request: CallRequest): boolean {
  const type = bodyOf(request).actionRequestContext?.type;
  return (
    request.url === ACTION_PATH &&
    type !== undefined &&
    EXCLUDED_ACTION_LIST_FOR_RETRY.includes(type)
  );
}

function bodyOf({ body }: CallRequest): {
  actionRequestContext?: { type?: string };
  pageUri?: string;
} {
  return typeof body === 'object' && body !== null ? body : {};
}

let isRouteTraced = false;

/**
 * Whether a call failed because of the network, not the backend. On Android, the first failed call
 * also starts a trace route if the remote settings enable it.
 */
export function isFetchNetworkError({ status, error }: CallFailure): boolean {
  if (status !== 'PARSING_ERROR' && isAndroid && !isRouteTraced && enableTraceRouting()) {
    isRouteTraced = true;
    unawaited(nativeModule('TraceRouteModule').performTraceroute);
  }
  return status === 'FETCH_ERROR' && (error === NETWORK_FAILURE || error === NO_INTERNET);
}
