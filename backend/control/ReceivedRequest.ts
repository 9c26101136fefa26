/** A request as the backend got it. */
export interface ReceivedRequest {
  method: string;
  /** Without the query. */
  path: string;
  query: Record<string, string | undefined>;
  /** By lower-case name. */
  headers: Record<string, string | undefined>;
  /** Parsed when it is JSON, else as text. */
  body?: unknown;
}
