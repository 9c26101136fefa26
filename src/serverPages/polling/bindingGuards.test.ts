import { firingGuard } from './bindingGuards';

const well = { isOnline: true, isAirplaneModeOn: false, hasSim: true, isAppLeft: false };
const worst = { isOnline: false, isAirplaneModeOn: true, hasSim: false, isAppLeft: true };

test.each([
  [{}, undefined, undefined],
  [worst, 'NO_INTERNET', 'NO_INTERNET'],
  [{ ...worst, isOnline: true }, 'AIRPLANE_MODE_ON', 'AIRPLANE_MODE_ON'],
  [{ hasSim: false, isAppLeft: true }, 'NO_SIM', undefined],
  [{ isAppLeft: true }, 'SWITCHED_APP', undefined],
])('a phone with %j ends a binding by %s, and a bound one by %s', (state, waiting, reached) => {
  const phone = { ...well, ...state };
  const screens = (['WAITING', 'REACHED', 'OVER'] as const).map(
    (phase) => firingGuard(phone, phase)?.errorScreen,
  );
  expect(screens).toEqual([waiting, reached, undefined]);
});
