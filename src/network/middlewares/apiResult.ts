import { isPlainObject } from '@reduxjs/toolkit';
import type { CallMeta } from '@/network/client/dynamicBaseQuery';
import { isPendingLogin, isReplacedLogin } from '@/network/client/logins';
import type { ResponseEnvelope } from '@/network/wire/answer';
import { ownEntry } from '@/platform/json';
import { getSession, isTokenOfSession } from '@/session/session';

/** The outcome of an API call. */
export interface ApiResult extends CallMeta {
  endpointName: string;
  status: 'fulfilled' | 'rejected';
  requestId: string;
  originalArgs: unknown;
  /** The answer, or what the call failed with. */
  payload: unknown;
}

const statuses = {
  'aapi/executeMutation/fulfilled': 'fulfilled',
  'aapi/executeMutation/rejected': 'rejected',
} as const;

/** The part of the client's Redux actions that this file reads. */
interface ResultAction {
  payload: unknown;
  /** Set if the client itself threw an error. */
  error?: unknown;
  meta: {
    requestId: string;
    arg: { endpointName: string; originalArgs: unknown };
    baseQueryMeta?: CallMeta;
  };
}

/**
 * Returns the outcome of an API call if the Redux action reports one, and `undefined` otherwise.
 */
export function apiResult(action: unknown): ApiResult | undefined {
  if (!isPlainObject(action) || !('type' in action)) {
    return undefined;
  }
  const status = ownEntry(statuses, String(action.type));
  if (!status) {
    return undefined;
  }
  const { meta, payload, error } = action as unknown as ResultAction;
  return {
    endpointName: meta.arg.endpointName,
    status,
    requestId: meta.requestId,
    originalArgs: meta.arg.originalArgs,
    payload: payload ?? error,
    ...meta.baseQueryMeta,
  };
}

/**
 * Whether an answer must be ignored: its user has signed out since, or it answers a login that was
 * replaced by a newer one. Such an answer says nothing about the current user.
 */
export function isOutdated({ request, payload }: ApiResult): boolean {
  const requestId = request?.headers.get('x-request-id') ?? '';
  if (isReplacedLogin(requestId)) {
    return true;
  }
  const answered = (payload as ResponseEnvelope | undefined)?.SESSION;
  const current = getSession();
  if (!request || !answered || !current || isPendingLogin(requestId)) {
    return false;
  }
  const token = request.headers.get('at');
  const isLogin = !token && Boolean(answered.accountId);
  // The answer that the current session came from isn't outdated: it still has to open a page.
  if (isLogin || isTokenOfSession(token) || (answered.at && isTokenOfSession(answered.at))) {
    return false;
  }
  return Boolean(answered.at) || answered.accountId !== current.accountId;
}
