import type { PageData } from '@/network/wire/PageData';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';

/** Makes some of the coming requests go another way. Of several that match, the oldest counts. */
export interface Rule {
  /** Only fetches of this page (its path, without a query). */
  page?: string;
  /** Only calls of this action type. An encrypted call doesn't show its own. */
  action?: string;
  /** Only requests to this path; without any of the three, every API call. */
  path?: string;
  /** For that many requests; without it, until the next reset. */
  times?: number;
  /** Milliseconds before the answer. */
  delay?: number;
  /** Refuses the request with this status: nothing else happens. */
  status?: number;
  /** Does what was asked, then breaks the connection in place of answering. */
  drop?: boolean;
  /**
   * More headers for the answer. After an `arpc` the app reports its wallet's balance by a call: if
   * that is answered with one too, it never ends.
   */
  headers?: Record<string, string>;
  /** Answers with these parts, in place of doing what was asked. */
  envelope?: ResponseEnvelope;
  /** Laid over what a page says of itself, such as the lifetimes of its copies. */
  pageData?: PageData;
  /** Version that every slot of a page gets. */
  dataId?: string;
}
