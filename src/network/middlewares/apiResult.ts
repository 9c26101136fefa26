import { isPlainObject } from '@reduxjs/toolkit';
import type { CallMeta } from '@/network/client/dynamicBaseQuery';
import type { ResponseEnvelope } from '@/network/wire/answer';
import { ownEntry } from '@/platform/json';
import { getSession } from '@/session/session';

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
 * An answer that comes late: whoever asked has signed out meanwhile, or nobody had signed in yet.
 * It says nothing about who is here now.
 */
export function isOutdated({ request, payload }: ApiResult): boolean {
  const answered = (payload as ResponseEnvelope | undefined)?.SESSION;
  if (!request || !answered) {
    return false;
  }
  const token = request.headers.get('at') ?? undefined;
  // A login answers nobody with somebody, a logout the other way round.
  const isNews = Boolean(token) !== Boolean(answered.accountId);
  const inForce = getSession();
  return (
    !isNews &&
    inForce !== undefined &&
    token !== (inForce.at || undefined) &&
    answered.accountId !== inForce.accountId
  );
}
