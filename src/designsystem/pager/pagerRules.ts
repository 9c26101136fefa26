import { sameText } from '@/platform/text/sameText';

/** What follows the last page: nothing, the way back to the first one, or the first one itself. */
export const PagerEnd = sameText('STOP', 'REWIND', 'LOOP');
export type PagerEnd = keyof typeof PagerEnd;

export interface PagerShape {
  count: number;
  pageWidth: number;
  /** Of the part that is seen. */
  width: number;
  end: PagerEnd;
}

/**
 * How many places the pages take. A loop needs a page for each place in sight and beyond both edges,
 * so few pages are drawn several times.
 */
export function placesOf({ count, pageWidth, width, end }: PagerShape): number {
  if (end !== 'LOOP' || count < 2) {
    return count;
  }
  const needed = Math.ceil(width / pageWidth) + 2;
  return count * Math.ceil(needed / count);
}

/** Pages on from the one in front; in a loop the places go on without end in both directions. */
export function pageAt(place: number, count: number): number {
  return ((place % count) + count) % count;
}

/** The place of the next step by itself; nothing where the pager stands still. */
export function stepFrom(place: number, { count, end }: PagerShape): number | undefined {
  if (count < 2) {
    return undefined;
  }
  if (end === 'LOOP' || place + 1 < count) {
    return place + 1;
  }
  return end === 'REWIND' ? 0 : undefined;
}

/** The place of a page on the shortest way from the one in front. */
export function placeOfPage(page: number, front: number, { count, end }: PagerShape): number {
  if (end !== 'LOOP') {
    return Math.min(Math.max(page, 0), count - 1);
  }
  const ahead = pageAt(page - front, count);
  return front + (ahead > count / 2 ? ahead - count : ahead);
}

interface Release {
  /** Where the finger left the pages, in places. */
  position: number;
  /** Places per second, towards later pages. */
  speed: number;
  /** The place in front before the drag. */
  front: number;
}

/** How long a page would run on by itself. */
const RUN_OUT = 0.15;
/** A flick shorter than half a page still turns it. */
const FLICK = 0.6;

/** The place where the pages come to rest after a drag. */
export function placeAfterDrag({ position, speed, front }: Release, shape: PagerShape): number {
  const nearest = Math.round(position + speed * RUN_OUT);
  const isFlick = nearest === front && Math.abs(speed) > FLICK && (position - front) * speed > 0;
  const place = isFlick ? front + Math.sign(speed) : nearest;
  return shape.end === 'LOOP' && shape.count > 1
    ? place
    : Math.min(Math.max(place, 0), shape.count - 1);
}
