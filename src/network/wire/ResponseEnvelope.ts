import type { Session } from './Session';

/** The body of every answer of the backend. */
export interface ResponseEnvelope<Response = unknown> {
  RESPONSE?: Response;
  SESSION?: Session;
  'REQUEST-ID'?: string;
}
