import type { CallMeta } from '@/network/middlewares/apiResult';

/** What an endpoint asks the client to send. */
export interface CallRequest {
  /** Path below the API origin, without a leading "/". */
  url: string;
  /** GET when absent. */
  method?: string;
  /** Query parameters. */
  params?: Record<string, unknown>;
  /** Text goes out as it is, anything else as JSON. */
  body?: unknown;
  /** A later one wins over an earlier one of the same name, in whatever letter case. */
  headers?: Record<string, string | undefined>;
  /** Milliseconds for each attempt; none when absent. */
  timeout?: number;
}

/** Why a call brought no answer. */
export interface CallFailure {
  /** Refusals by HTTP status are "FETCH_ERROR" as well. */
  status: 'FETCH_ERROR' | 'TIMEOUT_ERROR' | 'PARSING_ERROR';
  error: string;
  name?: 'AbortError';
}

export type CallOutcome = { meta: CallMeta } & (
  | { data: unknown; error?: undefined }
  | { data?: undefined; error: CallFailure }
);
