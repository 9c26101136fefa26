/*
 * Plays taps on the options of one category through the form's reducer and checks what the filter
 * reports at the end. Every tap goes through `toggleOption`, and `FormReducer` stores the result.
 * The entry is read again inside the loop, because the next tap depends on what the last one left:
 * "aa" chooses and then removes.
 */
import type { DropdownOption } from '@/network/wire/form';
import { FormReducer, getInitialFormState, getValueChangeAction } from '../FormState';
import { filterFormData, hasValue, toggleOption, type FilterFormData } from './filterRules';

const a: DropdownOption = { id: 'a', title: 'Success' };
const b: DropdownOption = { id: 'b', title: 'Failed' };

type Applied = FilterFormData[string];

test.each<[string, string | undefined, Applied, string, Applied, boolean]>([
  ['a tap chooses an option', 'RADIO', undefined, 'a', a, true],
  ['a second option replaces the first', undefined, undefined, 'ab', b, true],
  ['a second tap on an option removes it', 'RADIO', undefined, 'aa', null, false],
  ['a filter that was applied before stays', 'RADIO', a, '', a, true],
  ['the first tap on an applied option keeps it', 'RADIO', a, 'a', a, true],
  ['the second tap on an applied option removes it', 'RADIO', a, 'aa', null, false],
  ['several choices are kept, the newest first', 'CHECKBOX', undefined, 'ab', [b, a], true],
  ['a second tap removes one of several choices', 'CHECKBOX', undefined, 'aba', [b], true],
  ['a choice is added to the applied ones', 'CHECKBOX', [a], 'b', [b, a], true],
  ['a tap removes the only applied choice', 'CHECKBOX', [a], 'a', undefined, false],
])('%s', (_, inputType, applied, taps, result, isInUse) => {
  const field = { name: 'status', inputType };
  let state = getInitialFormState([field], undefined, { status: applied });
  for (const tapped of taps) {
    const entry = state.fieldValueMap.get('status');
    const value = toggleOption(field, entry, tapped === 'a' ? a : b);
    state = FormReducer(state, getValueChangeAction('status', value));
  }
  // An `undefined` result means that no choice is left. `toEqual` ignores undefined properties, so
  // a missing category and an undefined one both pass, whereas a `null` has to be there.
  expect(filterFormData(state)).toEqual(result === undefined ? {} : { status: result });
  expect(hasValue(state.fieldValueMap.get('status'))).toBe(isInUse);
});
