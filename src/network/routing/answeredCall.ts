import { isOutdated, type ApiResult } from '@/network/middlewares/apiResult';
import type { ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import type { Tracking } from '@/network/wire/tracking';
import { Branch } from '@/platform/analytics/analyticsServices';
import { EventManager } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { listOf } from '@/platform/json';

/** The answer to an action call, beside the call. */
export interface AnsweredCall {
  call: ApiCallArgs;
  /** What the call asked for; unknown for one that was sent encrypted. */
  request: { type?: string; noTimeout?: boolean; qrScannedData?: string };
  envelope: ResponseEnvelope<ActionResponse>;
  context?: ActionResponse['actionResponseContext'];
  /** Somebody else may sign in while a step waits. */
  isOutdated: () => boolean;
}

/** Ends the road of an answer: neither later middlewares nor the state see it. */
export const HELD_BACK = 'HELD_BACK';

export type StepOutcome = typeof HELD_BACK | void;

export function readAnsweredCall(result: ApiResult): AnsweredCall {
  const { originalArgs, payload } = result;
  const call = originalArgs as AnsweredCall['call'];
  // A body that can't be deciphered is still text here.
  const envelope = (
    typeof payload === 'object' && payload ? payload : {}
  ) as AnsweredCall['envelope'];
  return {
    call,
    request: typeof call.payload === 'string' ? {} : call.payload.actionRequestContext,
    envelope,
    context: envelope.RESPONSE?.actionResponseContext,
    isOutdated: () => isOutdated(result),
  };
}

/** What an answer brings for the app's own stores; nothing when it has no list of that. */
export function dataSyncResponsesIn(answer: {
  dataSyncResponses?: readonly DataSyncResponse[];
}): DataSyncResponse[] | undefined {
  return Array.isArray(answer.dataSyncResponses)
    ? // An entry that names no store is of no use to any.
      listOf(answer.dataSyncResponses).filter(({ type }) => Boolean(type))
    : undefined;
}

/** Reports what the server wants known of its answer. */
export function reportAnswer({ context, envelope }: AnsweredCall): void {
  Branch.triggerCustomEvent({
    eventName: context?.tracking?.ck,
    eventParams: { ...context?.tracking },
  });
  reportFunctionalEvent(envelope.RESPONSE?.trackingContext?.tracking, {
    requestId: envelope['REQUEST-ID'],
  });
}

/** Reports a step of the product, named by its click key; nothing without tracking. */
export function reportFunctionalEvent(tracking: Tracking | undefined, extra: object = {}): void {
  if (tracking && Object.keys(tracking).length > 0) {
    EventManager.triggerGenericClientEvent(
      {
        eventType: EVENT_TYPE.FUNCTIONAL,
        eventName: `${tracking.ck}_functional`,
        params: { ...extra, ...tracking },
      },
      ['ALL'],
    );
  }
}
