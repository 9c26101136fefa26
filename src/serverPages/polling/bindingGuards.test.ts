import { firingGuard } from './bindingGuards';

const well = { isOnline: true, isAirplaneModeOn: false, hasSim: true, isAppLeft: false };
const worst = { isOnline: false, isAirplaneModeOn: true, hasSim: false, isAppLeft: true };

test.each([
  [{}, undefined, undefined],
  [worst, 'NO_INTERNET', 'NO_INTERNET'],
  [{ ...worst, isOnline: true }, 'AIRPLANE_MODE_ON', 'AIRPLANE_MODE_ON'],
  [{ hasSim: false, isAppLeft: true }, 'NO_SIM', undefined],
  [{ isAppLeft: true }, 'SWITCHED_APP', undefined],
])(
  'on a phone with %j a binding fails with %s, and the action after it with %s',
  (state, waiting, reached) => {
    const phone = { ...well, ...state };
    const screens = (['WAITING', 'REACHED', 'ENDED'] as const).map(
      (phase) => firingGuard(phone, phase)?.errorScreen,
    );
    expect(screens).toEqual([waiting, reached, undefined]);
  },
);
