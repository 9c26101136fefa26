import { endsWithFocus, isLoaderOn, type LoaderCauses } from './ActionLoader';

/** What one event changes. */
interface Event extends Partial<LoaderCauses> {
  isTapped?: boolean;
  isFocused?: boolean;
}

const tap: Event = { isTapped: true, isStarting: true };
const tapWithCall: Event = { ...tap, isCallLoading: true };
const settles: Event = { isStarting: false };
const callStarts: Event = { isCallLoading: true };
const callEnds: Event = { isCallLoading: false };
const pinStarts: Event = { clientActionLoading: true };
const pinEnds: Event = { clientActionLoading: false };
const leave: Event = { isFocused: false };
const comeBack: Event = { isFocused: true };

/** Whether the loader shows after each event, once the rules have nothing more to change. */
function play(actionType: string, events: Event[]): string {
  let isOn = false;
  let known: LoaderCauses | undefined;
  let state = {
    isFocused: true,
    didCLActionFail: false,
    isStarting: false,
    clientActionLoading: false,
    isCallLoading: false,
    didCallFail: false,
  };
  return [{}, ...events]
    .map(({ isTapped = false, ...change }: Event) => {
      let isGained = change.isFocused ?? false;
      state = { ...state, ...change };
      isOn ||= isTapped;
      for (let before; before !== isOn; isGained = false) {
        before = isOn;
        const now = { ...state, isResettable: isOn && endsWithFocus(actionType) };
        isOn = isLoaderOn(isOn, known, now, { isFocused: state.isFocused, isGained });
        known = now;
      }
      state.didCLActionFail = false;
      return isOn ? '●' : '○';
    })
    .join('');
}

const balance = 'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT';
const setPin = 'KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT';

test.each([
  [
    'a call that starts with the tap keeps it until the screen is seen again',
    'CALL',
    [tapWithCall, settles, leave, callEnds, comeBack],
    '○●●●●○',
  ],
  ['a call that leads nowhere ends it', 'CALL', [tapWithCall, settles, callEnds], '○●●○'],
  [
    'so does a refused one, whatever was to follow',
    setPin,
    [tapWithCall, settles, { ...callEnds, didCallFail: true }],
    '○●●○',
  ],
  ['nothing to wait for', 'CLIENT_SHARE', [tap], '○○'],
  [
    'a call that starts later shows it until its answer',
    'CALL',
    [tap, callStarts, settles, callEnds],
    '○○●●○',
  ],
  ['new data end it', 'CALL', [tapWithCall, { dataId: 'b' }], '○●○'],
  [
    'the balance waits for the PIN screen and the call after it',
    balance,
    [tap, pinStarts, settles, leave, comeBack, callStarts, pinEnds, callEnds],
    '○●●●●●●○○',
  ],
  ['a phone without a network asks for no PIN', balance, [tap, settles], '○●○'],
  [
    'a failure of the NPCI library ends it',
    setPin,
    [tapWithCall, settles, callEnds, leave, comeBack, { didCLActionFail: true }],
    '○●●●●●○',
  ],
])('%s', (_, actionType, events, shown) => {
  expect(play(actionType, events)).toBe(shown);
});
