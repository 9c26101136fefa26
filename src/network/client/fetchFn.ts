import { isSigningIn, redirectToLoginPage } from '@/navigation/redirectToLoginPage';
import { recordNRBreadCrumb } from '@/platform/analytics/analyticsServices';
import { unawaited } from '@/platform/async';
import { currentState, dispatch } from '@/platform/storeRef';
import { deleteMockeduser } from '@/session/AuthSlice';
import { getSession, isMockedUser, signedOutSession, updateSession } from '@/session/session';
import { storeMockedUserState } from '@/session/sessionStorage';
import { hasCallerLeft, type Caller } from './caller';

/** Statuses of the backend and its gateway that the app handles in a special way. */
const HttpStatusCodes = {
  UNAUTHORIZED: 401,
  /** The access token has expired. The app repeats the request with the refresh token. */
  AAPI_KORVEL_REFRESH_CODE: 206,
  TOO_MANY_REQUESTS: 429,
  /** The gateway refuses the request. */
  UNASSIGNED_FROM_AAPI_NGINX: 433,
} as const;

/** The error of a request that isn't sent because the device is offline. */
export const NO_INTERNET = 'NO_INTERNET';

/** The error of a broken connection. It replaces the messages of the platforms, which differ. */
export const NETWORK_FAILURE = 'TypeError: Network request failed';

interface RequestOptions extends RequestInit {
  headers: Headers;
}

/**
 * Sends a request and returns the response if it was successful. Otherwise it rejects with a text,
 * the response or an error. If the access token has expired, the request is repeated once with the
 * refresh token, which renews the session.
 */
export async function fetchFn(
  url: string,
  options: RequestOptions,
  caller: Caller,
  isRefreshRepeat = false,
): Promise<Response> {
  const headers = new Headers(options.headers);
  if (isRefreshRepeat) {
    // A call of a previous user must not be sent with the refresh token of the current one.
    const refreshToken = !hasCallerLeft(caller) && getSession()?.rt;
    if (!refreshToken) {
      recordNRBreadCrumb('session not found, redirect to login');
      await signOutAndOpenLogin(headers, 'KorvelFetch RT not found');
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

  // The backend never redirects, and the tokens must not be sent to another host.
  const response = await overNetwork(fetch(url, { ...options, headers, redirect: 'error' }));
  switch (response.status) {
    case HttpStatusCodes.AAPI_KORVEL_REFRESH_CODE:
      return isRefreshRepeat ? refuse(response) : fetchFn(url, options, caller, true);
    case HttpStatusCodes.TOO_MANY_REQUESTS:
    case HttpStatusCodes.UNASSIGNED_FROM_AAPI_NGINX:
      return refuse(new Response('{}', { status: response.status }));
    case HttpStatusCodes.UNAUTHORIZED:
      await signOutAndOpenLogin(headers, 'KorvelFetch UNAUTHORIZED');
      return refuse(response);
    default:
      return response.ok ? response : refuse(response);
  }
}

/**
 * Signs the user out and opens the login page, after the server has refused the tokens in these
 * headers. The tokens are deleted first, because the login page would be refused with them as well.
 * Nothing happens if the session has other tokens by now.
 */
async function signOutAndOpenLogin(refused: Headers, srcContext: string): Promise<void> {
  const { isLoggedIn, at, rt } = getSession() ?? {};
  const areTokensCurrent = refused.has('rt')
    ? refused.get('rt') === rt
    : refused.get('at') === (at || null);
  if (!areTokensCurrent) {
    return;
  }
  const isMocked = Boolean(isMockedUser());
  if (isMocked) {
    dispatch(deleteMockeduser());
    unawaited(() => storeMockedUserState(false));
  }
  if (isLoggedIn || at) {
    await dispatch(updateSession(signedOutSession));
  } else if (!isMocked && isSigningIn()) {
    // If the login page itself was refused, opening it again would repeat that for ever.
    return;
  }
  redirectToLoginPage(srcContext);
}

function refuse(reason: string | Response): Promise<never> {
  return Promise.reject(reason);
}

/** Reports any failure as a broken connection. For work that fails for no other reason. */
async function overNetwork<T>(work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch {
    throw new TypeError('Network request failed');
  }
}

/**
 * Reads the body of a response. Only two exact content types mean a file or an encrypted text, and
 * everything else is JSON. The top level of JSON is frozen, because the store would otherwise walk
 * through the whole answer, which takes as long as parsing it.
 */
export async function readBody(response: Response): Promise<unknown> {
  const type = response.headers.get('content-type');
  if (type === 'application/octet-stream') {
    return overNetwork(response.arrayBuffer());
  }
  const text = await overNetwork(response.text());
  return type === 'text/plain;charset=utf-8' ? text : Object.freeze<unknown>(JSON.parse(text));
}
