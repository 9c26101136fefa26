import { endsOnFocus, isLoaderOn, type LoaderInputs } from './ActionLoader';

/** The inputs that one event changes. */
interface Event extends Partial<LoaderInputs> {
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

/**
 * Returns whether the loader is on (●) or off (○), at the start and after each event. The rules are
 * applied until they change nothing more, as in the hook.
 */
function play(actionType: string, events: Event[]): string {
  let isOn = false;
  let lastInputs: LoaderInputs | undefined;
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
        const inputs = { ...state, isOnUntilFocus: isOn && endsOnFocus(actionType) };
        isOn = isLoaderOn(isOn, lastInputs, inputs, { isFocused: state.isFocused, isGained });
        lastInputs = inputs;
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
    'a call that opens a page keeps the loader on until the user comes back',
    'CALL',
    [tapWithCall, settles, leave, callEnds, comeBack],
    '○●●●●○',
  ],
  ['a call that opens no page ends the loader', 'CALL', [tapWithCall, settles, callEnds], '○●●○'],
  [
    'a failed call ends the loader even if a PIN screen was to follow',
    setPin,
    [tapWithCall, settles, { ...callEnds, didCallFail: true }],
    '○●●○',
  ],
  ['an action without a call shows no loader', 'CLIENT_SHARE', [tap], '○○'],
  [
    'a call that starts some time after the tap shows the loader until its answer',
    'CALL',
    [tap, callStarts, settles, callEnds],
    '○○●●○',
  ],
  ['new data for the card end the loader', 'CALL', [tapWithCall, { dataId: 'b' }], '○●○'],
  [
    'a balance check keeps the loader on while the PIN screen opens and closes',
    balance,
    [tap, pinStarts, settles, leave, comeBack, callStarts, pinEnds, callEnds],
    '○●●●●●●○○',
  ],
  [
    'a balance check that ends without a PIN screen ends the loader',
    balance,
    [tap, settles],
    '○●○',
  ],
  [
    'a failure of the NPCI library ends the loader',
    setPin,
    [tapWithCall, settles, callEnds, leave, comeBack, { didCLActionFail: true }],
    '○●●●●●○',
  ],
])('%s', (_, actionType, events, shown) => {
  expect(play(actionType, events)).toBe(shown);
});
