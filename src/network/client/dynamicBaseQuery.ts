import type { BaseQueryApi } from '@reduxjs/toolkit/query';
import { getHeaders, headerText } from '@/network/headers/getHeaders';
import { responseHeadersAction } from '@/network/middlewares/responseHeaderMiddleware';
import { unawaited } from '@/platform/async';
import { parseOr } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { watchForReset, whenUserIsKnown } from '@/session/session';
import { callUrl } from './apiAddress';
import { fetchFn, readBody } from './fetchFn';
import { isOvertakenLogin } from './logins';
import { shouldTriggerRetry } from './shouldTriggerRetry';

/** What an endpoint asks the client to send. */
export interface CallRequest {
  /** Path below the API origin, without a leading "/". */
  url: string;
  /** GET when absent. */
  method?: string;
  /** Query parameters. */
  params?: Record<string, unknown>;
  /** Text goes out as it is, anything else as JSON. */
  body?: unknown;
  /** A later one wins over an earlier one of the same name, in whatever letter case. */
  headers?: Record<string, string | undefined>;
  /** Milliseconds for each attempt; none when absent. */
  timeout?: number;
}

/** Why a call brought no answer. */
export interface CallFailure {
  /** Refusals by HTTP status are "FETCH_ERROR" as well. */
  status: 'FETCH_ERROR' | 'TIMEOUT_ERROR' | 'PARSING_ERROR';
  error: string;
  name?: 'AbortError';
}

/** The request that went out last and the response to it, if one came. */
export interface CallMeta {
  request?: { url: string; headers: Headers };
  response?: { status: number; headers: Headers };
}

export type CallOutcome = { meta: CallMeta } & (
  | { data: unknown; error?: undefined }
  | { data?: undefined; error: CallFailure }
);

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
  await whenUserIsKnown();
  const hasUserLeft = watchForReset();
  const requestId = request.headers?.['x-request-id'] ?? '';
  // Each attempt gets the tokens of the present user, so another user's call is not repeated.
  const isOfUser = () => !hasUserLeft() && !isOvertakenLogin(requestId);
  const attempt: Attempt = {
    isOfUser,
    endpoint,
    signal,
    url: callUrl(request.url, request.params),
    body: bodyText(request),
  };
  for (let attempts = 1; ; attempts += 1) {
    const outcome = await send(request, attempt);
    const mayRepeat = () => !signal.aborted && isOfUser();
    if (!outcome.error || !mayRepeat() || !shouldTriggerRetry(outcome.error, request, attempts)) {
      return outcome;
    }
    await new Promise((resolve) => setTimeout(resolve, attempts * RETRY_PAUSE_MS));
    if (!mayRepeat()) {
      return outcome;
    }
  }
}

/** What all attempts of a call share. */
interface Attempt {
  endpoint: string;
  /** Whether the user who makes the call is still signed in, and hasn't begun another login since. */
  isOfUser: () => boolean;
  /** Fires when the caller gives the call up. */
  signal: AbortSignal;
  url: string;
  body: string | undefined;
}

async function send(
  { method, headers: ownHeaders, timeout }: CallRequest,
  { endpoint, isOfUser, signal, url, body }: Attempt,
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
    // They may be about the wallet of who has asked.
    if (isOfUser()) {
      unawaited(() => dispatch(responseHeadersAction(received)));
    }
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

/** A signal that ends an attempt after `timeout` ms, if any, or when the caller gives the call up. */
function limitTime(timeout: number | undefined, callSignal: AbortSignal) {
  const controller = new AbortController();
  const abort = () => controller.abort();
  const timer = timeout === undefined ? undefined : setTimeout(abort, timeout);
  callSignal.addEventListener('abort', abort);
  if (callSignal.aborted) {
    abort();
  }
  return {
    signal: controller.signal,
    isOver: () => controller.signal.aborted && !callSignal.aborted,
    clear: () => {
      clearTimeout(timer);
      callSignal.removeEventListener('abort', abort);
    },
  };
}

/** What an attempt failed with: a text, a refused response or an error. */
async function failureOf(refusal: unknown): Promise<CallFailure> {
  return {
    status: refusal instanceof SyntaxError ? 'PARSING_ERROR' : 'FETCH_ERROR',
    error: isResponse(refusal) ? await textOf(refusal) : String(refusal),
  };
}

/** The phone's own responses are no instances of the global class. */
function isResponse(refusal: unknown): refusal is Response {
  return typeof refusal === 'object' && refusal !== null && 'headers' in refusal;
}

/** Failures are reported as events, so a session that came with the refusal is left out. */
async function textOf(response: Response): Promise<string> {
  const text = await response.text().catch(() => '');
  return text.includes('"SESSION"')
    ? JSON.stringify({ ...parseOr<object>(text, {}), SESSION: undefined })
    : text;
}
