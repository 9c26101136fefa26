import type { BaseQueryApi } from '@reduxjs/toolkit/query';
import type { Place } from '@/navigation/place';
import { getHeaders, headerText } from '@/network/headers/getHeaders';
import { responseHeadersAction } from '@/network/middlewares/responseHeaderMiddleware';
import { unawaited } from '@/platform/async';
import { parseOr } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { watchForReset, whenUserIsKnown } from '@/session/session';
import { callUrl } from './apiAddress';
import { hasCallerLeft, noteCaller, type Caller } from './caller';
import { fetchFn, readBody } from './fetchFn';
import { shouldTriggerRetry } from './shouldTriggerRetry';

/** A request as an endpoint describes it. */
export interface CallRequest {
  /** Path below the API origin, without a leading "/". */
  url: string;
  /** The default is GET. */
  method?: string;
  /** Query parameters. */
  params?: Record<string, unknown>;
  /** A text is sent unchanged, and anything else as JSON. */
  body?: unknown;
  /** Names are compared without regard to case. If two are the same, the later header wins. */
  headers?: Record<string, string | undefined>;
  /** Time-out of each attempt in milliseconds. By default there is none. */
  timeout?: number;
  isLogin?: boolean;
  /** See `ApiCallArgs`. */
  place?: Place;
}

/** Why a call failed. */
export interface CallFailure {
  /** An HTTP error status is a "FETCH_ERROR" too. */
  status: 'FETCH_ERROR' | 'TIMEOUT_ERROR' | 'PARSING_ERROR';
  error: string;
  name?: 'AbortError';
}

/** The last request of a call, and the response if there was one. */
export interface CallMeta {
  caller: Caller;
  request?: { url: string; headers: Headers };
  response?: { status: number; headers: Headers };
}

export type CallOutcome = { meta: CallMeta } & (
  | { data: unknown; error?: undefined }
  | { data?: undefined; error: CallFailure }
);

/**
 * The pause before a retry grows by this much each time. With five retries, all pauses together
 * take 1.5 s, so that a user without a network soon sees the message about that.
 */
const RETRY_PAUSE_MS = 100;

const TIMEOUT: CallFailure = {
  status: 'TIMEOUT_ERROR',
  error: 'AbortError: Aborted',
  name: 'AbortError',
};

/** Sends a request, and repeats it after a failure as long as `shouldTriggerRetry` allows it. */
export async function dynamicBaseQuery(
  request: CallRequest,
  { endpoint, signal }: Pick<BaseQueryApi, 'endpoint' | 'signal'>,
): Promise<CallOutcome> {
  await whenUserIsKnown();
  const caller = noteCaller(request.isLogin, request.place);
  const attempt: Attempt = {
    caller,
    endpoint,
    signal,
    url: callUrl(request.url, request.params),
    body: bodyText(request),
  };
  for (let attempts = 1; ; attempts += 1) {
    const outcome = await send(request, attempt);
    // Each attempt is sent with the tokens of the current user, so it must still be their call.
    const mayRepeat = () => !signal.aborted && !hasCallerLeft(caller);
    if (!outcome.error || !mayRepeat() || !shouldTriggerRetry(outcome.error, request, attempts)) {
      return outcome;
    }
    await new Promise((resolve) => setTimeout(resolve, attempts * RETRY_PAUSE_MS));
    if (!mayRepeat()) {
      return outcome;
    }
  }
}

/** The values that all attempts of a call share. */
interface Attempt {
  endpoint: string;
  caller: Caller;
  /** Fires when the caller aborts the call. */
  signal: AbortSignal;
  url: string;
  body: string | undefined;
}

async function send(
  { method, headers: ownHeaders, timeout }: CallRequest,
  { endpoint, caller, signal, url, body }: Attempt,
): Promise<CallOutcome> {
  const isWalletForgotten = watchForReset();
  const headers = new Headers();
  for (const [name, value] of Object.entries(ownHeaders ?? {})) {
    if (value !== undefined) {
      headers.set(name, headerText(value));
    }
  }
  await getHeaders(headers, { endpoint });

  const meta: CallMeta = { caller, request: { url, headers } };
  const limit = createTimeLimit(timeout, signal);
  try {
    const response = await fetchFn(url, { method, headers, body, signal: limit.signal }, caller);
    const { status, headers: received } = response;
    meta.response = { status, headers: received };
    // The headers may contain an update for the user's wallet. The wallet needs it even if the
    // server has ended the session, because it stays on the phone then.
    if (!isWalletForgotten()) {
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

/**
 * Creates a signal that aborts an attempt after `timeout` milliseconds, or when the caller does.
 */
function createTimeLimit(timeout: number | undefined, callSignal: AbortSignal) {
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

/** `refusal` is a text, a response with an error status, or an error. */
async function failureOf(refusal: unknown): Promise<CallFailure> {
  return {
    status: refusal instanceof SyntaxError ? 'PARSING_ERROR' : 'FETCH_ERROR',
    error: isResponse(refusal) ? await textOf(refusal) : String(refusal),
  };
}

/** Doesn't use `instanceof`, because a phone's responses aren't instances of the global class. */
function isResponse(refusal: unknown): refusal is Response {
  return typeof refusal === 'object' && refusal !== null && 'headers' in refusal;
}

/** Leaves out the session that a response may contain, because failures are reported as events. */
async function textOf(response: Response): Promise<string> {
  const text = await response.text().catch(() => '');
  return text.includes('"SESSION"')
    ? JSON.stringify({ ...parseOr<object>(text, {}), SESSION: undefined })
    : text;
}
