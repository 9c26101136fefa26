import type { BaseQueryApi } from '@reduxjs/toolkit/query';
import { fetchFn } from '@/network/fetch/fetchFn';
import { shouldTriggerRetry } from '@/network/fetch/shouldTriggerRetry';
import { getHeaders } from '@/network/headers/getHeaders';
import { headerText } from '@/network/headers/headerText';
import type { CallMeta } from '@/network/middlewares/apiResult';
import { responseHeadersAction } from '@/network/middlewares/responseHeadersAction';
import { unawaited } from '@/platform/async/unawaited';
import { dispatch } from '@/platform/store/storeRef';
import { callOrigin } from './apiOrigin';
import type { CallFailure, CallOutcome, CallRequest } from './CallRequest';
import { callUrl } from './callUrl';
import { failureOf, isResponse } from './failureOf';
import { limitTime } from './limitTime';
import { readBody } from './readBody';

/**
 * Before attempt n + 1 the client waits n times this long. Together that is 1.5 s: a phone without
 * network must not leave its user waiting for the message that says so.
 */
const RETRY_PAUSE_MS = 100;

const TIMEOUT: CallFailure = {
  status: 'TIMEOUT_ERROR',
  error: 'AbortError: Aborted',
  name: 'AbortError',
};

/** Sends a request until it is answered or the retry rule gives up. */
export async function dynamicBaseQuery(
  request: CallRequest,
  { endpoint, signal }: Pick<BaseQueryApi, 'endpoint' | 'signal'>,
): Promise<CallOutcome> {
  const attempt: Attempt = {
    endpoint,
    signal,
    url: callUrl(callOrigin(), request.url, request.params),
    body: bodyText(request),
  };
  for (let attempts = 1; ; attempts += 1) {
    const outcome = await send(request, attempt);
    if (!outcome.error || signal.aborted || !shouldTriggerRetry(outcome.error, request, attempts)) {
      return outcome;
    }
    await new Promise((resolve) => setTimeout(resolve, attempts * RETRY_PAUSE_MS));
    if (signal.aborted) {
      return outcome;
    }
  }
}

/** What all attempts of a call share. */
interface Attempt {
  endpoint: string;
  /** Fires when the caller gives the call up. */
  signal: AbortSignal;
  url: string;
  body: string | undefined;
}

async function send(
  { method, headers: ownHeaders, timeout }: CallRequest,
  { endpoint, signal, url, body }: Attempt,
): Promise<CallOutcome> {
  const headers = new Headers();
  for (const [name, value] of Object.entries(ownHeaders ?? {})) {
    if (value !== undefined) {
      headers.set(name, headerText(value));
    }
  }
  await getHeaders(headers, { endpoint });

  const meta: CallMeta = { request: { url, headers } };
  const limit = limitTime(timeout, signal);
  try {
    const response = await fetchFn(url, { method, headers, body, signal: limit.signal });
    const { status, headers: received } = response;
    meta.response = { status, headers: received };
    unawaited(() => dispatch(responseHeadersAction(received)));
    return { data: await readBody(response), meta };
  } catch (refusal) {
    if (limit.isOver()) {
      return { error: TIMEOUT, meta };
    }
    if (isResponse(refusal)) {
      meta.response = { status: refusal.status, headers: refusal.headers };
    }
    return { error: await failureOf(refusal), meta };
  } finally {
    limit.clear();
  }
}

function bodyText({ method = 'GET', body }: CallRequest): string | undefined {
  if (body === undefined || ['GET', 'HEAD'].includes(method.toUpperCase())) {
    return undefined;
  }
  return typeof body === 'string' ? body : JSON.stringify(body);
}
