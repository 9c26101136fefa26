import { isToggleOn, toggleReducer, type ToggleEvent } from './useToggle';

const flip: ToggleEvent = { type: 'FLIPPED' };
const begin: ToggleEvent = { type: 'CALL_BEGAN' };
const end: ToggleEvent = { type: 'ACTION_ENDED' };
const accept: ToggleEvent = { type: 'CALL_ENDED', isRefused: false };
const refuse: ToggleEvent = { type: 'CALL_ENDED', isRefused: true };
const record = (isOn: boolean): ToggleEvent => ({ type: 'RECORD_CAME', isOn });

test.each<[string, ToggleEvent[], boolean]>([
  ['shows a flip at once', [flip], true],
  ['goes back when nothing is sent', [flip, end], false],
  ['stays flipped while its call runs', [flip, begin, end], true],
  ['stays flipped once the server accepts', [flip, begin, end, accept], true],
  ['goes back when the server refuses', [flip, begin, end, refuse], false],
  ['keeps a running call’s state when a second flip isn’t sent', [flip, begin, flip, end], true],
  ['goes back if that call is refused', [flip, begin, flip, refuse, end], false],
  ['goes back to the start when all flips are refused', [flip, begin, flip, begin, refuse], false],
  ['follows a call that begins late', [flip, end, begin, accept], true],
  ['takes a fresh record', [flip, begin, accept, record(false)], false],
  ['keeps a running flip in spite of a fresh record', [flip, begin, record(false)], true],
  ['goes back to the fresh record', [flip, begin, record(true), refuse], true],
])('a switch that was off %s', (_, events, isOn) => {
  expect(isToggleOn(events.reduce(toggleReducer, { known: false }))).toBe(isOn);
});
