/*
 * Sends short histories of events through the reducer, starting from `firstProcess`, and compares
 * the final view number and both flags. `ended` takes the number of the view that has lost its
 * process, and the time in seconds.
 */
import { firstProcess, hasGivenUp, webProcessReducer, type WebProcessEvent } from './webProcess';

const seen: WebProcessEvent = { type: 'SEEN' };
const ended = (view: number, seconds: number): WebProcessEvent => ({
  type: 'ENDED',
  view,
  time: seconds * 1000,
});
/**
 * Both ends are followed by a replacement, so view 2 is running afterwards.
 */
const twoEnds = [ended(0, 0), seen, ended(1, 10), seen];

// Ends at 0, 10 and 20 seconds make three within a minute, so `SEEN` changes nothing. If the third
// comes at 75 seconds, the others are 75 and 65 seconds old and both drop out, which leaves one.
// `RETRIED` empties the list, so the end at 21 seconds counts as the first again.
test.each<[string, WebProcessEvent[], view: number, hasEnded: boolean, hasGivenUp: boolean]>([
  ['is not replaced while it is out of sight', [ended(0, 0)], 0, true, false],
  ['is replaced when the user sees it', [ended(0, 0), seen], 1, false, false],
  [
    'is replaced only once if its end is reported twice',
    [ended(0, 0), seen, ended(0, 0), seen],
    1,
    false,
    false,
  ],
  ['is given up after three ends within a minute', [...twoEnds, ended(2, 20), seen], 2, true, true],
  [
    'is replaced if the first end is more than a minute ago',
    [...twoEnds, ended(2, 75), seen],
    3,
    false,
    false,
  ],
  [
    'is replaced when the user tries again',
    [...twoEnds, ended(2, 20), { type: 'RETRIED' }, ended(3, 21), seen],
    4,
    false,
    false,
  ],
])('a web view whose process has ended %s', (_, events, view, hasEnded, isGivenUp) => {
  const process = events.reduce(webProcessReducer, firstProcess);
  expect([process.view, process.hasEnded, hasGivenUp(process)]).toEqual([
    view,
    hasEnded,
    isGivenUp,
  ]);
});
