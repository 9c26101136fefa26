/*
 * Checks the display form that FormatSimCardInfo gives to raw SIM records. The table tests copy
 * one valid record and replace a single field, so a failing row points at the rule for that field;
 * the later tests cover what depends on the number of cards and on their slots.
 */
import { FormatSimCardInfo } from './simCards';

const sim = { name: 'Airtel', number: '919876543210', simSlotIndex: 0, ssid: 7 };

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

// A plus sign goes in front of numbers longer than 10 characters that lack one: the 12 digits get
// it, the 10 digits stay as they are.
test.each([
  ['919876543210', '+919876543210'],
  ['+919876543210', '+919876543210'],
  ['9876543210', '9876543210'],
  ['', ''],
])('the number "%s" is shown as "%s"', (number, shown) => {
  expect(FormatSimCardInfo([{ ...sim, number }]).SIMSlotInfo[0]?.number).toBe(shown);
});

test('a lone SIM card in the second slot stays second', () => {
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
