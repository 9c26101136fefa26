import type { BaseQueryApi, QueryReturnValue } from '@reduxjs/toolkit/query';
import type { Attributes } from '@/native/contracts/outsideServices';
import type { ResponseEnvelope } from '@/network/wire/answer';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import { currentState } from '@/platform/storeRef';
import { getStartEndAndDelayTime } from '@/platform/time/timestamps';
import {
  dynamicBaseQuery,
  type CallFailure,
  type CallMeta,
  type CallOutcome,
  type CallRequest,
} from './dynamicBaseQuery';

/** A kind of call to the backend: what is sent, and what the app does after it. */
export interface Endpoint<Args, Answer> {
  /** Runs synchronously when the call is started. */
  request: (args: Args) => CallRequest;
  /** Selects the part of the body that the caller gets. By default that is the whole body. */
  answerOf?: (body: unknown) => Answer;
  /** `onSuccess` and `onFailure` run before the caller gets the outcome. */
  onSuccess?: (args: Args) => void;
  onFailure?: (args: Args, failure: CallFailure, meta: CallMeta) => void;
  /** The analytics event about a call. Without it, nothing is reported. */
  report?: {
    subType: NetworkCallSubType;
    /** Whether only failed calls are reported, or all of them. */
    when: 'failed' | 'ended';
    params?: (args: Args) => Attributes;
  };
}

/** The purpose of a call, as its event names it. */
export type NetworkCallSubType = 'PAGE_FETCH' | 'ACTION' | 'USER_STATE' | 'HAS_USER_STATE_CHANGED';

/** Creates the `queryFn` of an endpoint. */
export function createQueryFn<Args, Answer>({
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
    const startedAt = now();
    const isSimExist = Boolean(currentState()?.Device.simCardData);
    const outcome = await dynamicBaseQuery(request(args), api);
    const { data, error, meta } = outcome;
    if (!api.signal.aborted) {
      if (error) {
        onFailure?.(args, error, meta);
      } else {
        onSuccess?.(args);
      }
      if (report && (error || report.when === 'ended')) {
        reportNetworkCall({
          subType: report.subType,
          ...report.params?.(args),
          isSimExist,
          ...outcomeParams(outcome),
          ...getStartEndAndDelayTime(startedAt, now()),
        });
      }
    }
    return error ? { error, meta } : { data: answerOf(data), meta };
  };
}

function reportNetworkCall(params: Attributes): void {
  reportEvent(
    'NETWORK_CALL_EVENT',
    EVENT_TYPE.NETWORK_CALL,
    ['Relic'],
    Object.fromEntries(Object.entries(params).filter(([, value]) => value !== undefined)),
  );
}

function outcomeParams({ data, error, meta }: CallOutcome): Attributes {
  if (error) {
    return {
      responseType: error.name === 'AbortError' ? 'TIMEOUT' : 'FAILURE',
      apiResponseStatus: error.name,
    };
  }
  const { response } = meta;
  return {
    responseType: 'SUCCESS',
    apiResponseStatus: response && String(response.status),
    isUPISessionActive: (data as ResponseEnvelope | null)?.SESSION?.isUPISessionActive,
    x_request_id: response?.headers.get('x-request-id') ?? undefined,
  };
}
