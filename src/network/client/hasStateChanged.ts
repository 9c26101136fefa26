import type { PollingStatusResponse } from '@/network/wire/PollingContext';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import { newId } from '@/platform/chance/chance';
import type { Endpoint } from './runEndpoint';

/** A call whose address the server gave. */
export interface ServerNamedCall {
  /** Path below the API origin. */
  url?: string;
  method?: string;
  /** The body. */
  payload?: unknown;
}

export interface StatusCall extends ServerNamedCall {
  /** Query parameters. */
  params?: Record<string, unknown>;
}

/** Asks once whether something that the server works on has finished. */
export const hasStateChanged: Endpoint<StatusCall, ResponseEnvelope<PollingStatusResponse>> = {
  request: ({ url = '', method, params, payload }) => ({
    url,
    method,
    params,
    body: payload,
    headers: { 'x-request-id': newId() },
  }),
  report: { subType: 'HAS_USER_STATE_CHANGED', when: 'ended' },
};
