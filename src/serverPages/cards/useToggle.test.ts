/*
 * Runs lists of events through the reducer of a switch, without React or a server. Each list
 * starts from a confirmed "off", and only the position shown at the end is checked.
 */
import { isToggleOn, toggleReducer, type ToggleEvent } from './useToggle';

const flip: ToggleEvent = { type: 'FLIPPED' };
const begin: ToggleEvent = { type: 'CALL_BEGAN' };
const end: ToggleEvent = { type: 'ACTION_ENDED' };
const accept: ToggleEvent = { type: 'CALL_ENDED', isRefused: false };
const refuse: ToggleEvent = { type: 'CALL_ENDED', isRefused: true };
const record = (isOn: boolean): ToggleEvent => ({ type: 'RECORD_CAME', isOn });

// In the case with a refused first flip, the first call asks for "on" and the second flip chooses
// "off". The refusal drops the sent position, the end of the action drops the chosen one, and the
// confirmed "off" is left.
test.each<[string, ToggleEvent[], boolean]>([
  ['moves as soon as it is flipped', [flip], true],
  ['moves back if its action makes no call', [flip, end], false],
  ['stays flipped while its call runs', [flip, begin, end], true],
  ['stays flipped once the server accepts', [flip, begin, end, accept], true],
  ['moves back if the server refuses the flip', [flip, begin, end, refuse], false],
  ['stays flipped if a second flip makes no call', [flip, begin, flip, end], true],
  [
    'moves back if the server refuses the first flip and the second makes no call',
    [flip, begin, flip, refuse, end],
    false,
  ],
  ['is off again after two flips that are refused', [flip, begin, flip, begin, refuse], false],
  ['is on after a call that started late was accepted', [flip, end, begin, accept], true],
  ['follows a new record from the server', [flip, begin, accept, record(false)], false],
  ['ignores a new record while its call runs', [flip, begin, record(false)], true],
  ['follows a new record after a refused call', [flip, begin, record(true), refuse], true],
])('a switch that was off %s', (_, events, isOn) => {
  expect(isToggleOn(events.reduce(toggleReducer, { confirmed: false }))).toBe(isOn);
});
