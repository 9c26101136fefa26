import type { Middleware } from '@reduxjs/toolkit';
import { SMS_PLAN_PATH } from '../client/apiPaths';
import type { CallFailure } from '../client/dynamicBaseQuery';
import { NO_INTERNET } from '../client/fetchFn';
import { apiResult, type ApiResult } from './apiResult';

/** Stops the result of a refused request for the SMS plan, because no view waits for it. */
export const commonMiddleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  if (!result || !isRefusedSmsPlan(result)) {
    return next(action);
  }
  // The request isn't logged as a whole, because it contains the user's tokens.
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
