import type { ActionResponse } from '@/network/wire/ActionResponse';
import type { ActionResponseContext } from '@/network/wire/ActionResponseContext';
import type { ApiCallArgs } from '@/network/wire/ApiCallArgs';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';

/** The answer to an action call, beside the call. */
export interface Answer {
  call: ApiCallArgs;
  /** What the call asked for; unknown for one that was sent encrypted. */
  request: { type?: string; noTimeout?: boolean; qrScannedData?: string };
  envelope: ResponseEnvelope<ActionResponse>;
  context?: ActionResponseContext;
}

/** Ends the road of an answer: neither later middlewares nor the state see it. */
export const HELD_BACK = 'HELD_BACK';

export type StepOutcome = typeof HELD_BACK | void;
