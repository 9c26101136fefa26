import type { Place } from '@/navigation/place';
import { isOutdated, type ApiResult } from '@/network/middlewares/apiResult';
import type { ApiCallArgs } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import type { Tracking } from '@/network/wire/tracking';
import { Branch } from '@/platform/analytics/analyticsServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { listOf } from '@/platform/json';
import type { OutsideRequest } from '@/session/outsideRequest';

/** An action call and the answer to it. */
export interface AnsweredCall {
  call: ApiCallArgs;
  /** The action that was called. Empty if the call was encrypted. */
  request: { type?: string; noTimeout?: boolean; qrScannedData?: string; returnUrl?: unknown };
  envelope: ResponseEnvelope<ActionResponse>;
  context?: ActionResponse['actionResponseContext'];
  /**
   * Where the user was when the call began. The answer may only open a page if `isUserAt(place)` is
   * still true.
   */
  place?: Place;
  outsideRequest?: OutsideRequest;
  /** To be checked after each `await`, because another user may have signed in. */
  isOutdated: () => boolean;
}

/** A step returns this to keep the answer from the later middlewares and from the state. */
export const HELD_BACK = 'HELD_BACK';

export type StepOutcome = typeof HELD_BACK | void;

export function readAnsweredCall(result: ApiResult): AnsweredCall {
  const { originalArgs, payload, caller: { place, outsideRequest } = {} } = result;
  const call = originalArgs as AnsweredCall['call'];
  // A body that couldn't be decrypted is still a text here.
  const envelope = (
    typeof payload === 'object' && payload ? payload : {}
  ) as AnsweredCall['envelope'];
  return {
    call,
    request: typeof call.payload === 'string' ? {} : call.payload.actionRequestContext,
    envelope,
    context: envelope.RESPONSE?.actionResponseContext,
    place,
    outsideRequest,
    isOutdated: () => isOutdated(result),
  };
}

/**
 * The data for the app's own stores in an answer, or `undefined` if the answer has no such list.
 */
export function dataSyncResponsesIn(answer: {
  dataSyncResponses?: readonly DataSyncResponse[];
}): DataSyncResponse[] | undefined {
  return Array.isArray(answer.dataSyncResponses)
    ? // An entry without a type belongs to no store.
      listOf(answer.dataSyncResponses).filter(({ type }) => Boolean(type))
    : undefined;
}

/** Reports the events that the server describes in its answer. */
export function reportAnswer({ context, envelope }: AnsweredCall): void {
  Branch.triggerCustomEvent({
    eventName: context?.tracking?.ck,
    eventParams: { ...context?.tracking },
  });
  reportFunctionalEvent(envelope.RESPONSE?.trackingContext?.tracking, {
    requestId: envelope['REQUEST-ID'],
  });
}

/**
 * Reports an event that is named after the click key in `tracking`. Does nothing without tracking.
 */
export function reportFunctionalEvent(tracking: Tracking | undefined, extra: object = {}): void {
  if (tracking && Object.keys(tracking).length > 0) {
    reportEvent('Functional_Event', `${tracking.ck}_functional`, ['ALL'], {
      ...extra,
      ...tracking,
    });
  }
}
