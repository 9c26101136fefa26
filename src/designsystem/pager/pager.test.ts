/*
 * Checks the pager without drawing it. The first tests call the rules that turn pages, steps and
 * drags into places. The others drive a motion with fake timers and compare the pages that it
 * reports as resting. A place can lie outside the range of pages in a loop, so several tests tell
 * places and pages apart.
 */
import { createPagerMotion, type PagerSettings } from './createPagerMotion';
import {
  pageAt,
  placeAfterDrag,
  placeOfPage,
  placesOf,
  stepFrom,
  type PagerEnd,
} from './pagerRules';

const row = (count: number, end: PagerEnd, pageWidth = 300): PagerSettings => ({
  count,
  end,
  pageWidth,
  width: 360,
  inset: 30,
});

test.each([
  ['a pager that stops has one place for each page', row(3, 'STOP'), 3],
  ['a loop of many pages has one place for each page', row(5, 'LOOP'), 5],
  ['a loop of two pages has two places for each page', row(2, 'LOOP'), 4],
  ['a loop of narrow pages has two places for each page', row(3, 'LOOP', 100), 6],
])('%s', (_, shape, places) => {
  expect(placesOf(shape)).toBe(places);
});

test.each<[PagerEnd, number[]]>([
  ['STOP', [0, 1, 2, 2]],
  ['REWIND', [0, 1, 2, 0]],
  ['LOOP', [0, 1, 2, 3]],
])('a pager with the end %s steps through the places %j', (end, expected) => {
  const places = [0];
  while (places.length < expected.length) {
    const last = places.at(-1)!;
    // At the last page of a row that stops, `stepFrom` returns undefined. The place is then
    // repeated, which gives the second 2.
    places.push(stepFrom(last, row(3, end)) ?? last);
  }
  expect(places).toEqual(expected);
});

test.each<[string, PagerEnd, number, number, number]>([
  // The drag begins at page 1 of the pages 0 to 2. The numbers are the position and the speed at
  // its end, in places and places per second, and the place that comes to the front.
  ['a drag of less than half a page springs back', 'STOP', 1.4, 0, 1],
  ['a drag of more than half a page turns the page', 'STOP', 1.6, 0, 2],
  ['a short flick turns the page', 'STOP', 1.1, 1, 2],
  ['a short drag that ends in the other direction springs back', 'STOP', 1.1, -1, 1],
  ['a long and fast drag turns two pages', 'LOOP', 2.2, 3, 3],
  ['no drag leads beyond the last page', 'STOP', 2.2, 3, 2],
  ['no drag leads to a place before the first page', 'REWIND', -0.4, -3, 0],
  ['a drag in a loop leads on from the first page', 'LOOP', -0.4, -3, -1],
])('%s (%s)', (_, end, position, speed, place) => {
  expect(placeAfterDrag({ position, speed, front: 1 }, row(3, end))).toBe(place);
});

test('a loop turns to a page by the shortest way', () => {
  const loop = row(5, 'LOOP');
  // Place 6 shows page 1. Page 4 is two places back at 4 but three ahead at 9, so 4 is expected.
  // Page 3 is two ahead at 8.
  const places = [0, 1, 2, 3, 4].map((page) => placeOfPage(page, 6, loop));
  expect(places).toEqual([5, 6, 7, 8, 4]);
  expect(places.map((place) => pageAt(place, 5))).toEqual([0, 1, 2, 3, 4]);
  expect(placeOfPage(9, 0, row(5, 'STOP'))).toBe(4);
});

describe('a pager', () => {
  beforeEach(() => jest.useFakeTimers());

  function start(settings: PagerSettings) {
    const rests: number[] = [];
    const motion = createPagerMotion(settings, () => undefined);
    motion.listen((page) => rests.push(page));
    // These are the settings that the motion already has, so nothing moves. The call only starts
    // the wait for the first step.
    motion.configure(settings);
    return { motion, rests };
  }
  const pass = (milliseconds: number) => jest.advanceTimersByTime(milliseconds);

  test('steps by itself, but not while it is touched, and then waits for a full interval', () => {
    const { motion, rests } = start({ ...row(3, 'LOOP'), interval: 3000 });
    pass(3100);
    expect(rests).toEqual([1]);
    motion.touch();
    motion.step();
    pass(9000);
    expect(rests).toEqual([1]);
    motion.startDrag();
    // The drag ends at 1 - 200 / 300, about 0.33, which is nearer to place 0. The finger still
    // counts as down, so no timer runs until `letGo`.
    motion.endDrag(200, 0);
    motion.letGo();
    pass(2900);
    expect(rests).toEqual([1, 0]);
    // Now 9000 have passed since `letGo`. The steps at 3000 and 6000 have come to rest, while the
    // one at 9000 has only begun, and `stop` keeps it from being reported.
    pass(6100);
    expect(rests).toEqual([1, 0, 1, 2]);
    motion.stop();
    pass(9000);
    expect(rests).toEqual([1, 0, 1, 2]);
  });

  test('shows the last page if the page in front has been removed', () => {
    const { motion, rests } = start(row(5, 'STOP'));
    motion.goTo(4);
    pass(500);
    motion.configure(row(3, 'STOP'));
    // `configure` has already reported page 2, the nearest that is left to page 4. There is no
    // page after it, so this call adds no entry.
    motion.next();
    pass(500);
    expect(rests).toEqual([4, 2]);
  });

  test('keeps its page in front when it stops being a loop', () => {
    const { motion, rests } = start(row(3, 'LOOP'));
    motion.turn(-1);
    pass(500);
    // The front goes from place -1 to place 2. Both show page 2, so no new rest is reported, and
    // the next turn back leads to page 1.
    motion.configure(row(3, 'STOP'));
    motion.turn(-1);
    pass(500);
    expect(rests).toEqual([2, 1]);
  });
});
