import type { PageResponse } from '@/network/wire/PageResponse';
import type { Source } from '../answers/Source.ts';

export interface PageVisit {
  /** This server's. */
  origin: string;
  path: string;
  query: URLSearchParams;
  requestContext: Record<string, unknown>;
}

export type PageSource = Source<PageVisit, PageResponse> & {
  /** Milliseconds that every visitor waits. */
  delay?: number;
  /** Refuses every visitor. */
  status?: 500;
};
