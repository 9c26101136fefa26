import type { DropdownOption } from '@/network/wire/form';
import { FormReducer, getInitialFormState, getValueChangeAction } from '../FormState';
import { filterFormData, hasValue, toggleOption, type FilterFormData } from './filterRules';

const a: DropdownOption = { id: 'a', title: 'Success' };
const b: DropdownOption = { id: 'b', title: 'Failed' };

type Applied = FilterFormData[string];

test.each<[string, string | undefined, Applied, string, Applied, boolean]>([
  ['a single choice', 'RADIO', undefined, 'a', a, true],
  ['another one', undefined, undefined, 'ab', b, true],
  ['the same one again', 'RADIO', undefined, 'aa', null, false],
  ['what was applied before', 'RADIO', a, '', a, true],
  ['that once more', 'RADIO', a, 'a', a, true],
  ['that twice more', 'RADIO', a, 'aa', null, false],
  ['several choices, the newest first', 'CHECKBOX', undefined, 'ab', [b, a], true],
  ['one of them taken back', 'CHECKBOX', undefined, 'aba', [b], true],
  ['one more than was applied before', 'CHECKBOX', [a], 'b', [b, a], true],
  ['nothing left of what was applied', 'CHECKBOX', [a], 'a', undefined, false],
])('%s', (_, inputType, applied, taps, result, isInUse) => {
  const field = { name: 'status', inputType };
  let state = getInitialFormState([field], undefined, { status: applied });
  for (const tapped of taps) {
    const entry = state.fieldValueMap.get('status');
    const value = toggleOption(field, entry, tapped === 'a' ? a : b);
    state = FormReducer(state, getValueChangeAction('status', value));
  }
  expect(filterFormData(state)).toEqual(result === undefined ? {} : { status: result });
  expect(hasValue(state.fieldValueMap.get('status'))).toBe(isInUse);
});
