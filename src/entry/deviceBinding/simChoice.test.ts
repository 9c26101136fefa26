import type { SimSelectionData } from '@/network/wire/widget';
import { FormatSimCardInfo } from '@/platform/device/simCards';
import { decideSimPage, simOptions, slotOfChoice, slotOfOnlySim } from './simChoice';

const first = { name: 'Jio 4G', number: '919876543210', simSlotIndex: 0, ssid: 1 };
const second = { name: 'airtel', number: '918765432109', simSlotIndex: 1, ssid: 2 };

const none = FormatSimCardInfo([]);
const one = FormatSimCardInfo([first]);
const onlySecond = FormatSimCardInfo([second]);
const two = FormatSimCardInfo([first, second]);

const submitButton = { action: { type: 'KVUPI__SIM_BINDING' } };
const asks: SimSelectionData = { autoSelectSingleSim: false, submitButton };
const mayChoose: SimSelectionData = { autoSelectSingleSim: true, submitButton };

test.each([
  ['SIM cards unknown', undefined, mayChoose, 'WAIT'],
  ['page awaited, one SIM', one, undefined, 'WAIT behind SIMBinding'],
  ['page awaited, one SIM in slot 2', onlySecond, undefined, 'WAIT behind SIMBinding'],
  ['page awaited, two SIMs', two, undefined, 'WAIT behind loader'],
  ['page awaited, no SIM', none, undefined, 'WAIT'],
  ['the page always asks, one SIM', one, asks, 'CHOOSE'],
  ['the page always asks, no SIM', none, asks, 'CHOOSE'],
  ['no SIM', none, mayChoose, 'NO_SIM'],
  ['one SIM', one, mayChoose, 'BIND behind SIMBinding'],
  ['one SIM in slot 2', onlySecond, mayChoose, 'BIND behind SIMBinding'],
  ['one SIM, and nothing to send', one, { autoSelectSingleSim: true }, 'CHOOSE'],
  ['two SIMs', two, mayChoose, 'CHOOSE'],
  ['a page without SIM choice', one, {}, 'WAIT'],
])('%s', (_, sims, data, expected) => {
  const { step, loader } = decideSimPage({ sims, data, hasPage: Boolean(data), isIOS: false });
  expect(loader ? `${step} behind ${loader}` : step).toBe(expected);
});

test('an iPhone, which tells no SIM cards, shows that its page is on the way', () => {
  const decision = decideSimPage({ sims: none, hasPage: false, isIOS: true });
  expect(decision.loader).toBe('loader');
});

test('rows have the numbers that tell them apart; that of an empty slot is disabled', () => {
  const rowsOf = (...sims: (typeof first)[]) =>
    simOptions(FormatSimCardInfo(sims)).map(({ id, title, subtitle, disabled }) =>
      [id, title, subtitle, disabled && 'disabled'].filter(Boolean).join(' '),
    );
  expect(rowsOf(first, second)).toEqual(['0 JIO +919876543210', '1 AIRTEL +918765432109']);
  expect(rowsOf(first, { ...second, number: first.number })).toEqual(['0 JIO', '1 AIRTEL']);
  expect(rowsOf(second)).toEqual(['0 DummySIM disabled', '1 AIRTEL']);
});

test('the backend is told the slot of a SIM card, never its place in the list', () => {
  expect([one, onlySecond].map(slotOfOnlySim)).toEqual([0, 1]);
  expect(['0', '1', undefined].map((id) => slotOfChoice(two, id))).toEqual([0, 1, -1]);
  // A list without a record for the empty first slot.
  expect(slotOfChoice({ SIMSlotInfo: two.SIMSlotInfo.slice(1) }, '0')).toBe(1);
});
