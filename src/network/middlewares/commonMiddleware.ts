import type { Middleware } from '@reduxjs/toolkit';
import { SMS_PLAN_PATH } from '@/network/client/apiAddress';
import type { CallFailure } from '@/network/client/dynamicBaseQuery';
import { NO_INTERNET } from '@/network/client/fetchFn';
import { apiResult, type ApiResult } from './apiResult';

/** Keeps a failed request for the SMS plan to itself: nobody on screen waits for it. */
export const middleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  if (!result || !isRefusedSmsPlan(result)) {
    return next(action);
  }
  // The request itself holds the user's tokens.
  const status = result.response?.status ?? failureOf(result)?.status;
  const call = JSON.stringify({ method: 'GET', path: SMS_PLAN_PATH, status });
  console.warn('rejected request at Common Middleware: ', call);
  return undefined;
};

function isRefusedSmsPlan(result: ApiResult): boolean {
  return (
    result.status === 'rejected' &&
    Boolean(result.request?.url.includes(SMS_PLAN_PATH)) &&
    failureOf(result)?.error !== NO_INTERNET
  );
}

const failureOf = ({ payload }: ApiResult) => payload as CallFailure | undefined;
