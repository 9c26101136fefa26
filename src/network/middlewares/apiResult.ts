import { isPlainObject } from '@reduxjs/toolkit';
import type { CallMeta } from '@/network/client/dynamicBaseQuery';
import { isAwaitedLogin, isOvertakenLogin } from '@/network/client/logins';
import type { ResponseEnvelope } from '@/network/wire/answer';
import { ownEntry } from '@/platform/json';
import { getSession, isTokenOfSession } from '@/session/session';

/** How one API call ended, as the client publishes it on the state store. */
export interface ApiResult extends CallMeta {
  endpointName: string;
  status: 'fulfilled' | 'rejected';
  requestId: string;
  originalArgs: unknown;
  /** The answer, or the failure record. */
  payload: unknown;
}

const statuses = {
  'aapi/executeMutation/fulfilled': 'fulfilled',
  'aapi/executeMutation/rejected': 'rejected',
} as const;

interface PublishedResult {
  payload: unknown;
  /** Set when the client itself failed. */
  error?: unknown;
  meta: {
    requestId: string;
    arg: { endpointName: string; originalArgs: unknown };
    baseQueryMeta?: CallMeta;
  };
}

/** Reads a call's result from the action that publishes it; undefined for any other action. */
export function apiResult(action: unknown): ApiResult | undefined {
  if (!isPlainObject(action) || !('type' in action)) {
    return undefined;
  }
  const status = ownEntry(statuses, String(action.type));
  if (!status) {
    return undefined;
  }
  const { meta, payload, error } = action as unknown as PublishedResult;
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
 * Whether the answer is to somebody who doesn't use the app any more, or to a login in whose place
 * another one was asked for. It says nothing about who is here now.
 */
export function isOutdated({ request, payload }: ApiResult): boolean {
  const requestId = request?.headers.get('x-request-id') ?? '';
  if (isOvertakenLogin(requestId)) {
    return true;
  }
  const answered = (payload as ResponseEnvelope | undefined)?.SESSION;
  const inForce = getSession();
  if (!request || !answered || !inForce || isAwaitedLogin(requestId)) {
    return false;
  }
  const token = request.headers.get('at');
  const isLogin = !token && Boolean(answered.accountId);
  // The answer that has brought the session in force still has to lead on.
  if (isLogin || isTokenOfSession(token) || (answered.at && isTokenOfSession(answered.at))) {
    return false;
  }
  return Boolean(answered.at) || answered.accountId !== inForce.accountId;
}
