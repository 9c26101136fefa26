import { randomUUID } from 'node:crypto';
import type { Tracking } from '@/network/wire/Tracking';

/** What analytics calls a page. */
export interface PageName {
  /** Name */
  pn: string;
  /** Id */
  pgid: string;
}

/** What analytics reports about a tap on one element of a page. */
export function click({ pn, pgid }: PageName, ck: string, wn: string): Tracking {
  return { ck, wn, pn, pgid, iid: randomUUID() };
}
