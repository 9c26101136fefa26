/*
 * Checks the rules for app PINs on two levels: first by calling the two judging functions
 * directly, then by submitting PINs in the started app on a simulated phone. The app tests read
 * the outcome from the message on the page or from the pages that are open. `close` shuts down the
 * running app, so a test that starts the app twice has to call it before the second launch
 * replaces it.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import { NoAnswer } from '@/platform/async';
import { setChance } from '@/platform/chance';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import { allowPhoneAccess, launchApp, openPages, settle } from '@/testing/launchApp';
import { judgeEnteredPin, judgeRepeatedPin, MPINValidationErrors } from './submissions';

const { MPINPermanentStore } = KEYCHAIN_SERVICES;
const DAY = 86_400_000;

/**
 * `attemptsLeft` includes the attempt being judged, so a wrong PIN locks the app at 1, but not at
 * 3.
 */
const right = { isRight: true, attemptsLeft: 3 };
const wrong = { isRight: false, attemptsLeft: 3 };
const lastWrong = { isRight: false, attemptsLeft: 1 };
const notLocked = { isLocked: false, isOnline: true };

test.each([
  ['the right PIN unlocks the app', right, notLocked, 'UNLOCK'],
  ['offline, the right PIN isn’t enough', right, { ...notLocked, isOnline: false }, 'OFFLINE'],
  ['a locked app refuses even the right PIN', right, { ...notLocked, isLocked: true }, 'LOCKED'],
  ['a wrong PIN can be corrected', wrong, notLocked, 'WRONG'],
  ['the last wrong PIN locks the app', lastWrong, notLocked, 'LOCK'],
  ['a locked app isn’t locked again', lastWrong, { isLocked: true, isOnline: false }, 'LOCKED'],
])('%s', (_, entered, app, verdict) => {
  expect(judgeEnteredPin(entered, app)).toBe(verdict);
});

test('a wrong repetition of a PIN can be corrected until there are no attempts left', () => {
  expect([right, wrong, lastWrong].map(judgeRepeatedPin)).toEqual(['RIGHT', 'WRONG', 'EXHAUSTED']);
});

let close: () => Promise<void>;

/** Starts the app on a phone without biometrics. The user has this app PIN. */
async function launchWithPin(pin: string) {
  await phone.reset();
  allowPhoneAccess(true);
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  await secureStore.set(MPINPermanentStore, MPINPermanentStore, pin);
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['/enterMPIN']);
}

async function enter(pin: string) {
  const field = await waitFor(() => screen.getByLabelText('App PIN digits'));
  // Digits left from a refused PIN would otherwise mix with the new ones.
  await userEvent.clear(field);
  await userEvent.type(field, pin);
  await userEvent.press(screen.getByText('Continue'));
  await settle();
}

test('the right PIN opens the home tab, but not while the phone is offline', async () => {
  await launchWithPin('1234');
  await act(async () => phone.modules.Connectivity.change({ network: 'offline' }));
  await enter('1234');
  screen.getByText('No Internet Connection');
  await act(async () => phone.modules.Connectivity.change({ network: 'wifi' }));
  await enter('1234');
  expect(openPages()).toEqual(['bottomTab/UPI']);
  await close();
});

test('after three wrong PINs, the app refuses even the right one for a day', async () => {
  await launchWithPin('1234');
  // The attempts go from 3 to 2 to 1. The third wrong PIN is judged at 1, which locks the app.
  await enter('1111');
  screen.getByText('Incorrect App PIN');
  await enter('2222');
  await enter('3333');
  screen.getByText(/^Too many incorrect login attempts, try again after .+/);
  await close();

  const lockedAt = Date.now();
  // The lock began no later than `lockedAt`, so a minute less than a day keeps this visit inside
  // it. A new visit has all attempts again, so only the stored lock can refuse the PIN.
  const restoreClock = setChance({ now: () => lockedAt + DAY - 60_000 });
  close = await launchApp('ACTIVE');
  await enter('1234');
  screen.getByText(/^Too many incorrect login attempts/);
  expect(openPages()).toEqual(['/enterMPIN']);
  await close();

  setChance({ now: () => lockedAt + DAY });
  close = await launchApp('ACTIVE');
  await enter('1234');
  expect(openPages()).toEqual(['bottomTab/UPI']);
  await close();
  restoreClock();
});

test('after three wrong PINs, the page accepts none, even if the lock can’t be stored', async () => {
  await launchWithPin('1234');
  // With no lock stored, `judgeEnteredPin` would unlock the app for 1234. The refusal has to come
  // from the 0 attempts that the third wrong PIN leaves.
  const fullDisk = jest.spyOn(keyValueStore, 'set').mockRejectedValue(new Error('disk full'));
  for (const pin of ['1111', '2222', '3333', '1234']) {
    await enter(pin);
  }
  screen.getByText(/^Too many incorrect login attempts/);
  expect(openPages()).toEqual(['/enterMPIN']);
  fullDisk.mockRestore();
  await close();
});

test('the user loses no attempt if the secure store doesn’t answer', async () => {
  await launchWithPin('1234');
  for (const pin of ['1234', '1234', '1234']) {
    // The failed read ends the submission before there is a verdict. If each failure cost an
    // attempt, three would use up all of them, and the right PIN below would be refused.
    phone.reject('SecureStorage', 'get', new NoAnswer());
    await enter(pin);
    screen.getByText(MPINValidationErrors.NO_ANSWER);
  }
  await enter('1234');
  expect(openPages()).toEqual(['bottomTab/UPI']);
  await close();
});

test('if the app PIN can’t be read, the user isn’t asked to set a new one', async () => {
  await phone.reset();
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  // A PIN that can't be read must not be taken for one that was never set.
  phone.modules.SecureStorage.change({ isBroken: true });
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['/enterMPIN']);
  await close();
});
