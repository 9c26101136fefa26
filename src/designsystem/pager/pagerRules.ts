import { sameText } from '@/platform/text/sameText';

/** What follows the last page: nothing, the way back to the first one, or the first one itself. */
export const PagerEnd = sameText('STOP', 'REWIND', 'LOOP');
export type PagerEnd = keyof typeof PagerEnd;

export interface PagerShape {
  count: number;
  pageWidth: number;
  /** Of the part that is seen. */
  width: number;
  /** From its left edge to the page in front. */
  inset: number;
  end: PagerEnd;
}

/**
 * How many places the pages take. A loop fills the part that is seen and has a page to spare on both
 * sides, so few pages are drawn several times.
 */
export function placesOf({ count, pageWidth, width, end }: PagerShape): number {
  if (end !== 'LOOP') {
    return count;
  }
  const needed = Math.ceil(width / pageWidth) + 2;
  return count * Math.ceil(needed / count);
}

/** So far before the front, in pages, a page of a loop is out of sight and moves to the other end. */
export function loopStart({ inset, pageWidth }: PagerShape): number {
  return -(inset / pageWidth + 1.5);
}

/** The page at a place; in a loop the places go on without end in both directions. */
export function pageAt(place: number, count: number): number {
  return ((place % count) + count) % count;
}

/** The place of the next step by itself; nothing where the pager stands still. */
export function stepFrom(place: number, { count, end }: PagerShape): number | undefined {
  if (end === 'LOOP' || place + 1 < count) {
    return place + 1;
  }
  return end === 'REWIND' && count > 1 ? 0 : undefined;
}

/** The place of a page on the shortest way from the one in front. */
export function placeOfPage(page: number, front: number, shape: PagerShape): number {
  if (shape.end !== 'LOOP') {
    return withinEnds(page, shape);
  }
  const ahead = pageAt(page - front, shape.count);
  return front + (ahead > shape.count / 2 ? ahead - shape.count : ahead);
}

interface Release {
  /** Where the finger left the pages, in places. */
  position: number;
  /** Places per second, towards later pages. */
  speed: number;
  /** The place in front before the drag. */
  front: number;
}

/** How long a page would run on by itself, in seconds. */
const RUN_OUT = 0.15;
/** A flick shorter than half a page still turns it. */
const FLICK = 0.6;

/** The place where the pages come to rest after a drag. */
export function placeAfterDrag({ position, speed, front }: Release, shape: PagerShape): number {
  const nearest = Math.round(position + speed * RUN_OUT);
  const isFlick = nearest === front && Math.abs(speed) > FLICK && (position - front) * speed > 0;
  return withinEnds(isFlick ? front + Math.sign(speed) : nearest, shape);
}

export function withinEnds(place: number, { count, end }: PagerShape): number {
  return end === 'LOOP' ? place : Math.max(Math.min(place, count - 1), 0);
}
