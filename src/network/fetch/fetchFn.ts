import { recordNRBreadCrumb } from '@/platform/analytics/newRelic';
import { currentState } from '@/platform/store/storeRef';
import { getSession } from '@/session/getSession';
import { HttpStatusCodes } from './HttpStatusCodes';
import { NO_INTERNET } from './NO_INTERNET';
import { overNetwork } from './overNetwork';
import { redirectToLoginPage } from './redirectToLoginPage';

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
    const refreshToken = getSession()?.rt;
    if (!refreshToken) {
      recordNRBreadCrumb('session not found, redirect to login');
      redirectToLoginPage('KorvelFetch RT not found');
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
      redirectToLoginPage('KorvelFetch UNAUTHORIZED');
      return refuse(response);
    default:
      return response.ok ? response : refuse(response);
  }
}

function refuse(reason: string | Response): Promise<never> {
  return Promise.reject(reason);
}
