import type { BaseQueryApi, QueryReturnValue } from '@reduxjs/toolkit/query';
import type { Attributes } from '@/native/contracts/analyticsServices';
import type { CallMeta } from '@/network/middlewares/apiResult';
import { now } from '@/platform/chance/chance';
import { currentState } from '@/platform/store/storeRef';
import type { CallFailure, CallRequest } from './CallRequest';
import { dynamicBaseQuery } from './dynamicBaseQuery';
import { reportNetworkCall, type NetworkCallSubType } from './reportNetworkCall';

/** One way to call the backend: what is sent, and what the app does about the outcome. */
export interface Endpoint<Args, Answer> {
  /** Runs in the turn in which the call is started. */
  request: (args: Args) => CallRequest;
  /** The part of the body that the caller gets; all of it when absent. */
  answerOf?: (body: unknown) => Answer;
  /** These two run before the caller learns of the outcome. */
  onSuccess?: (args: Args) => void;
  onFailure?: (args: Args, failure: CallFailure, meta: CallMeta) => void;
  /** The event about a call; without it nothing is reported. */
  report?: {
    subType: NetworkCallSubType;
    /** Failures alone, or every call. */
    when: 'failed' | 'ended';
    params?: (args: Args) => Attributes;
  };
}

/** Makes the function that the store's client runs for a call of the endpoint. */
export function runEndpoint<Args, Answer>({
  request,
  answerOf = (body) => body as Answer,
  onSuccess,
  onFailure,
  report,
}: Endpoint<Args, Answer>) {
  return async (
    args: Args,
    api: BaseQueryApi,
  ): Promise<QueryReturnValue<Answer, CallFailure, CallMeta>> => {
    const start = { startedAt: now(), isSimExist: Boolean(currentState()?.Device.simCardData) };
    const outcome = await dynamicBaseQuery(request(args), api);
    const { data, error, meta } = outcome;
    if (!api.signal.aborted) {
      if (error) {
        onFailure?.(args, error, meta);
      } else {
        onSuccess?.(args);
      }
      if (report && (error || report.when === 'ended')) {
        reportNetworkCall(report.subType, start, outcome, report.params?.(args));
      }
    }
    return error ? { error, meta } : { data: answerOf(data), meta };
  };
}
