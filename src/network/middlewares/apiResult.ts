import { isPlainObject } from '@reduxjs/toolkit';
import { hasCallerLeft } from '@/network/client/caller';
import type { CallMeta } from '@/network/client/dynamicBaseQuery';
import { ownEntry } from '@/platform/json';

/** The outcome of an API call. */
export interface ApiResult extends Partial<CallMeta> {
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
 * Whether an answer must be ignored, because its user has left or a newer login has replaced it.
 */
export const isOutdated = ({ caller }: ApiResult): boolean =>
  caller !== undefined && hasCallerLeft(caller);
