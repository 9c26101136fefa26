import { onlyOpenUrl } from '@/navigation/navigationService';
import { redirectToLoginPage } from '@/navigation/redirectToLoginPage';
import { pathOf } from '@/navigation/routeDescriptor';
import { recordNRBreadCrumb } from '@/platform/analytics/analyticsServices';
import { unawaited } from '@/platform/async';
import { currentState, dispatch } from '@/platform/storeRef';
import { deleteMockeduser } from '@/session/AuthSlice';
import {
  getSession,
  isMockedUser,
  isTokenOfSession,
  signedOutSession,
  updateSession,
} from '@/session/session';
import { storeMockedUserState } from '@/session/sessionStorage';

/** Statuses by which the backend and its gateway steer the app. */
export const HttpStatusCodes = {
  UNAUTHORIZED: 401,
  /** The access token has expired: the same request again, with the refresh token. */
  AAPI_KORVEL_REFRESH_CODE: 206,
  TOO_MANY_REQUESTS: 429,
  /** The gateway refuses the request. */
  UNASSIGNED_FROM_AAPI_NGINX: 433,
} as const;

/** How a request ends that is not even sent, because the device is offline. */
export const NO_INTERNET = 'NO_INTERNET';

/** How every platform's broken connections are told; each has a wording of its own. */
export const NETWORK_FAILURE = 'TypeError: Network request failed';

interface RequestOptions extends RequestInit {
  headers: Headers;
}

/**
 * Sends a request and hands on a successful response. Anything else is refused, with a text or with
 * the response. An expired session is renewed on the way, once: the repeat carries the refresh token.
 */
export async function fetchFn(
  url: string,
  options: RequestOptions,
  isRefreshRepeat = false,
): Promise<Response> {
  const headers = new Headers(options.headers);
  if (isRefreshRepeat) {
    // The refresh token is the present user's: a call of somebody who has left must not go out with it.
    const refreshToken = isTokenOfSession(headers.get('at')) && getSession()?.rt;
    if (!refreshToken) {
      recordNRBreadCrumb('session not found, redirect to login');
      await askToSignIn(headers, 'KorvelFetch RT not found');
      return refuse(
        new Response('Please login to continue', { status: HttpStatusCodes.UNAUTHORIZED }),
      );
    }
    headers.set('rt', refreshToken);
  }
  if (currentState()?.Device.activeInternetConnection === false) {
    recordNRBreadCrumb('manually rejecting due to inactive internet');
    return refuse(NO_INTERNET);
  }

  // The backend redirects nowhere, and the tokens must not follow to another host.
  const response = await overNetwork(fetch(url, { ...options, headers, redirect: 'error' }));
  switch (response.status) {
    case HttpStatusCodes.AAPI_KORVEL_REFRESH_CODE:
      return isRefreshRepeat ? refuse(response) : fetchFn(url, options, true);
    case HttpStatusCodes.TOO_MANY_REQUESTS:
    case HttpStatusCodes.UNASSIGNED_FROM_AAPI_NGINX:
      return refuse(new Response('{}', { status: response.status }));
    case HttpStatusCodes.UNAUTHORIZED:
      await askToSignIn(headers, 'KorvelFetch UNAUTHORIZED');
      return refuse(response);
    default:
      return response.ok ? response : refuse(response);
  }
}

/**
 * The server has refused the tokens in these headers. They are dropped before the login page opens,
 * which would be refused with them as well. If the session has other tokens by now, nothing happens.
 */
async function askToSignIn(refused: Headers, srcContext: string): Promise<void> {
  const { isLoggedIn, at, rt } = getSession() ?? {};
  const isInForce = refused.has('rt')
    ? refused.get('rt') === rt
    : refused.get('at') === (at || null);
  if (!isInForce) {
    return;
  }
  const isMocked = Boolean(isMockedUser());
  if (isMocked) {
    dispatch(deleteMockeduser());
    unawaited(() => storeMockedUserState(false));
  }
  if (isLoggedIn || at) {
    await dispatch(updateSession(signedOutSession));
  } else if (!isMocked && pathOf(onlyOpenUrl() ?? '') === '/login') {
    // The login page itself is refused, and would be again and again.
    return;
  }
  redirectToLoginPage(srcContext);
}

function refuse(reason: string | Response): Promise<never> {
  return Promise.reject(reason);
}

/** Waits for something that only the connection can break. */
async function overNetwork<T>(work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch {
    throw new TypeError('Network request failed');
  }
}

/**
 * Reads a body as its exact content type says; all but files and encrypted texts is JSON. A record
 * is frozen at its top, or the store would walk through all of it, which takes as long as parsing.
 */
export async function readBody(response: Response): Promise<unknown> {
  const type = response.headers.get('content-type');
  if (type === 'application/octet-stream') {
    return overNetwork(response.arrayBuffer());
  }
  const text = await overNetwork(response.text());
  return type === 'text/plain;charset=utf-8' ? text : Object.freeze<unknown>(JSON.parse(text));
}
