/*
 * Checks the SIM code at three levels: the formatting of raw records, the reading of them from a
 * simulated phone, and the hook that stores them in Redux after phone events. Answers given to the
 * phone are used up in the order in which they were queued, which the tests of failed and slow
 * reads rely on. The hook tests build their own store, so stored cards don't carry over between
 * them.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import type { NativeSimRecord } from '@/native/contracts/device';
import { phone } from '@/native/simulated/phone';
import { DeviceInfoSlice } from './DeviceInfoSlice';
import { FormatSimCardInfo, SimBindingUtil, useSIMStateDetector } from './simCards';

beforeEach(() => phone.reset());

const sim = { name: 'Airtel', number: '919876543210', simSlotIndex: 0, ssid: 7 };

// The search ignores case and takes the leftmost operator, so "Jio via BSNL" gives JIO. "Vodafone"
// contains none of the known names and is shown whole, in upper case.
test.each([
  ['Android', 'SIM 1'],
  ['Unavailable', 'SIM 1'],
  ['', 'SIM 1'],
  ['IND airtel 4G', 'AIRTEL'],
  ['Jio via BSNL', 'JIO'],
  ['No Service', 'NO SERVICE'],
  ['Vodafone', 'VODAFONE'],
])('the SIM card "%s" is shown as "%s"', (name, shown) => {
  expect(FormatSimCardInfo([{ ...sim, name }]).SIMSlotInfo[0]?.name).toBe(shown);
});

test.each([
  ['919876543210', '+919876543210'],
  ['+919876543210', '+919876543210'],
  ['9876543210', '9876543210'],
  ['', ''],
])('the number "%s" is shown as "%s"', (number, shown) => {
  expect(FormatSimCardInfo([{ ...sim, number }]).SIMSlotInfo[0]?.number).toBe(shown);
});

// The cast allows a record whose name and number are missing. Both then read as empty text, so the
// names come from the list position plus 1, and two empty numbers count as equal, not as unique.
test('a SIM card without a name or a number can still be chosen', () => {
  const bare = { simSlotIndex: 0, ssid: 7 } as NativeSimRecord;
  expect(FormatSimCardInfo([bare, { ...bare, number: '', simSlotIndex: 1 }])).toMatchObject({
    SIMSlotInfo: [
      { name: 'SIM 1', number: '' },
      { name: 'SIM 2', number: '' },
    ],
    arePhoneNumbersUnique: false,
  });
});

test('a single SIM card in the second slot stays in second place', () => {
  expect(FormatSimCardInfo([{ ...sim, simSlotIndex: 1 }])).toEqual({
    SIMSlotInfo: [
      { name: 'DummySIM', number: '', simSlotIndex: 0, ssid: '' },
      { name: 'AIRTEL', number: '+919876543210', simSlotIndex: 1, ssid: '7' },
    ],
    arePhoneNumbersUnique: false,
    onlySIMExistsInSecondSlot: true,
  });
});

test('only two SIM cards can have unique numbers', () => {
  const other = { ...sim, number: '1', simSlotIndex: 1 };
  const areUnique = [[], [sim], [sim, sim], [sim, other]].map(
    (sims) => FormatSimCardInfo(sims).arePhoneNumbersUnique,
  );
  expect(areUnique).toEqual([false, false, false, true]);
});

// The four bad answers fail at different points: "{}" is valid JSON but no list, "[{" can't be
// parsed, empty text is never parsed, and the rejection is caught around the call.
test('the list of SIM cards is empty if it cannot be read', async () => {
  expect(await SimBindingUtil.fetchSimCards()).toHaveLength(2);
  phone.answer('DeviceModule', 'getSimSlotInfo', '{}');
  expect(await SimBindingUtil.fetchSimCards()).toEqual([]);
  phone.answer('DeviceModule', 'getSimSlotInfo', '[{');
  expect(await SimBindingUtil.fetchSimCards()).toEqual([]);
  phone.answer('DeviceModule', 'getSimSlotInfo', '');
  expect(await SimBindingUtil.fetchSimCards()).toEqual([]);
  phone.reject('DeviceModule', 'getSimSlotInfo', new Error('no permission'));
  expect(await SimBindingUtil.fetchSimCards()).toEqual([]);
});

function createStore() {
  const store = configureStore({ reducer: { Device: DeviceInfoSlice.reducer } });
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>{children}</Provider>
  );
  // Gives undefined until the hook has stored SIM data for the first time.
  const sims = () => store.getState().Device.simCardData?.SIMSlotInfo.map(({ name }) => name);
  return { store, wrapper, sims };
}

const airtel = { name: 'Airtel', number: '1', simSlotIndex: 0, ssid: 1 };
const jio = { name: 'Jio', number: '2', simSlotIndex: 1, ssid: 2 };
/**
 * Raises the event without changing the phone's cards; `act` lets the hook's read and state
 * updates finish before the test goes on.
 */
const raiseSim = (state: string) =>
  act(async () => phone.raise('DeviceModule', 'onSimCardChange', state));

test('the stored SIM cards change when cards are removed and inserted', async () => {
  const { wrapper, store, sims } = createStore();
  const { result } = await renderHook(useSIMStateDetector, { wrapper });
  const change = (cards: (typeof airtel)[]) =>
    act(async () => phone.modules.DeviceModule.change({ sims: cards }));

  await change([airtel]);
  expect([result.current, sims()]).toEqual([true, ['AIRTEL']]);
  await change([]);
  expect(result.current).toBe(false);
  expect(store.getState().Device.simCardData).toEqual({
    SIMSlotInfo: [],
    arePhoneNumbersUnique: false,
    onlySIMExistsInSecondSlot: false,
  });
  // A state that the hook doesn't know is dropped before any read, so the earlier false remains.
  await raiseSim('SOMETHING_ELSE');
  expect(result.current).toBe(false);
  await change([airtel, jio]);
  expect([result.current, sims()]).toEqual([true, ['AIRTEL', 'JIO']]);
});

test('a slow read of the SIM cards does not replace the result of a newer one', async () => {
  const { wrapper, sims } = createStore();
  const { result, unmount } = await renderHook(useSIMStateDetector, { wrapper });
  // The first read hangs on this promise while the second one gets Jio at once. When the old read
  // finally returns an empty list, its number 1 no longer matches the latest, 2, so it is dropped.
  // Otherwise it would empty the stored list and, since its state was ABSENT, report that no card
  // is present.
  const slow = Promise.withResolvers<string>();
  phone.answer('DeviceModule', 'getSimSlotInfo', slow.promise);
  phone.answer('DeviceModule', 'getSimSlotInfo', JSON.stringify([jio]));
  await raiseSim('ABSENT');
  await raiseSim('READY');
  await act(async () => slow.resolve('[]'));
  expect([result.current, sims()]).toEqual([true, ['DummySIM', 'JIO']]);

  await unmount();
  await raiseSim('ABSENT');
  // The events ABSENT and READY above account for two of these reads. The event after unmounting
  // adds none, because the cleanup has removed the listener.
  expect(phone.calls('DeviceModule', 'getSimSlotInfo')).toHaveLength(3);
});
