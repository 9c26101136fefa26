import { sameText } from '@/platform/text/sameText';

/**
 * Tells what comes after the last page. STOP: nothing. REWIND: the pager moves back to the first
 * page. LOOP: the first page follows the last one.
 */
export const PagerEnd = sameText('STOP', 'REWIND', 'LOOP');
export type PagerEnd = keyof typeof PagerEnd;

export interface PagerShape {
  count: number;
  pageWidth: number;
  /** The width of the visible part. */
  width: number;
  /** The distance from the left edge of the visible part to the page in front. */
  inset: number;
  end: PagerEnd;
}

/**
 * How many places the row of pages has. A loop has to fill the visible part, and needs a spare page
 * on both sides. If it has only a few pages, each page is drawn at several places.
 */
export function placesOf({ count, pageWidth, width, end }: PagerShape): number {
  if (end !== 'LOOP') {
    return count;
  }
  const needed = Math.ceil(width / pageWidth) + 2;
  return count * Math.ceil(needed / count);
}

/**
 * In a loop, a page that is out of sight moves from one end of the row to the other. This is the
 * distance from the front, in pages, where that happens.
 */
export function loopStart({ inset, pageWidth }: PagerShape): number {
  return -(inset / pageWidth + 1.5);
}

/** The page at a place. In a loop, the places go on without end in both directions. */
export function pageAt(place: number, count: number): number {
  return ((place % count) + count) % count;
}

/** The place that the next step leads to. Undefined if the pager stays where it is. */
export function stepFrom(place: number, { count, end }: PagerShape): number | undefined {
  if (end === 'LOOP' || place + 1 < count) {
    return place + 1;
  }
  return end === 'REWIND' && count > 1 ? 0 : undefined;
}

/** The place of a page. If the page has several, this is the one that is nearest to the front. */
export function placeOfPage(page: number, front: number, shape: PagerShape): number {
  if (shape.end !== 'LOOP') {
    return withinEnds(page, shape);
  }
  const ahead = pageAt(page - front, shape.count);
  return front + (ahead > shape.count / 2 ? ahead - shape.count : ahead);
}

interface Release {
  /** Where the pages were when the finger was lifted, in places. */
  position: number;
  /** Places per second, towards later pages. */
  speed: number;
  /** The place in front before the drag. */
  front: number;
}

/** For how many seconds the pages would keep moving at the speed that the finger gave them. */
const RUN_OUT = 0.15;
/** In places per second. A faster flick turns the page even if it is shorter than half a page. */
const FLICK_SPEED = 0.6;

/** The place that comes to the front after a drag. */
export function placeAfterDrag({ position, speed, front }: Release, shape: PagerShape): number {
  const nearest = Math.round(position + speed * RUN_OUT);
  const isFlick =
    nearest === front && Math.abs(speed) > FLICK_SPEED && (position - front) * speed > 0;
  return withinEnds(isFlick ? front + Math.sign(speed) : nearest, shape);
}

export function withinEnds(place: number, { count, end }: PagerShape): number {
  return end === 'LOOP' ? place : Math.max(Math.min(place, count - 1), 0);
}
