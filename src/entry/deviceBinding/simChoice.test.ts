/*
 * These tests check the pure decisions about SIM cards: the page's next step and loader, the rows
 * of the list, and the slot that is sent to the backend. They need no phone, because
 * FormatSimCardInfo turns plain records into the data that the functions take.
 */
import type { SimSelectionData } from '@/network/wire/widget';
import { FormatSimCardInfo } from '@/platform/device/simCards';
import { decideSimPage, simOptions, slotOfChoice, slotOfOnlySim } from './simChoice';

/**
 * The name differs from the title "JIO" that the row shows, so the tests also cover how names are
 * normalized.
 */
const first = { name: 'Jio 4G', number: '919876543210', simSlotIndex: 0, ssid: 1 };
const second = { name: 'airtel', number: '918765432109', simSlotIndex: 1, ssid: 2 };

const none = FormatSimCardInfo([]);
const one = FormatSimCardInfo([first]);
/**
 * The formatted list also gets a record for the empty first slot, so it has two rows but counts as
 * one SIM card.
 */
const onlySecond = FormatSimCardInfo([second]);
const two = FormatSimCardInfo([first, second]);

const submitButton = { action: { type: 'KVUPI__SIM_BINDING' } };
const alwaysAsks: SimSelectionData = { autoSelectSingleSim: false, submitButton };
const bindsOnlySim: SimSelectionData = { autoSelectSingleSim: true, submitButton };

// The last column is the widget's data. Undefined stands for a page that hasn't arrived, and an
// empty object for one without a list.
test.each([
  ['the SIM cards are unknown', 'WAIT', undefined, bindsOnlySim],
  ['the page isn’t there yet, and there is one SIM', 'WAIT behind SIMBinding', one, undefined],
  [
    'the page isn’t there yet, and slot 1 is empty',
    'WAIT behind SIMBinding',
    onlySecond,
    undefined,
  ],
  ['the page isn’t there yet, and there are two SIMs', 'WAIT behind loader', two, undefined],
  ['the page isn’t there yet, and there is no SIM', 'WAIT', none, undefined],
  ['the page always asks, and there is one SIM', 'CHOOSE', one, alwaysAsks],
  ['the page always asks, and there is no SIM', 'CHOOSE', none, alwaysAsks],
  ['there is no SIM', 'NO_SIM', none, bindsOnlySim],
  ['there is one SIM', 'BIND behind SIMBinding', one, bindsOnlySim],
  ['the only SIM is in slot 2', 'BIND behind SIMBinding', onlySecond, bindsOnlySim],
  ['there is one SIM, but no action to send', 'CHOOSE', one, { autoSelectSingleSim: true }],
  ['there are two SIMs', 'CHOOSE', two, bindsOnlySim],
  ['the page has no list of SIMs', 'WAIT', one, {}],
])('if %s, the next step is %s', (_, expected, sims, data) => {
  const { step, loader } = decideSimPage({ sims, data, hasPage: Boolean(data), isIOS: false });
  expect(loader ? `${step} behind ${loader}` : step).toBe(expected);
});

// With no cards the count is 0, which shows no loader on Android.
test('an iPhone shows a loader until the page is there, although its SIM cards are unknown', () => {
  const decision = decideSimPage({ sims: none, hasPage: false, isIOS: true });
  expect(decision.loader).toBe('loader');
});

test('rows only show numbers that differ, and the row of an empty slot is disabled', () => {
  const rowsOf = (...sims: (typeof first)[]) =>
    simOptions(FormatSimCardInfo(sims)).map(({ id, title, subtitle, disabled }) =>
      [id, title, subtitle, disabled && 'disabled'].filter(Boolean).join(' '),
    );
  expect(rowsOf(first, second)).toEqual(['0 JIO +919876543210', '1 AIRTEL +918765432109']);
  // Equal numbers don't help to tell the cards apart, so both rows omit them.
  expect(rowsOf(first, { ...second, number: first.number })).toEqual(['0 JIO', '1 AIRTEL']);
  expect(rowsOf(second)).toEqual(['0 DummySIM disabled', '1 AIRTEL']);
});

test('the backend gets the slot of a SIM card, not its position in the list', () => {
  expect([one, onlySecond].map(slotOfOnlySim)).toEqual([0, 1]);
  // The id "1" gives slot 1, and no choice gives -1. In the shortened list below, the only card is
  // in slot 1, so even the id "0" gives 1.
  expect(['0', '1', undefined].map((id) => slotOfChoice(two, id))).toEqual([0, 1, -1]);
  // This list has no record for the empty first slot.
  expect(slotOfChoice({ SIMSlotInfo: two.SIMSlotInfo.slice(1) }, '0')).toBe(1);
});
