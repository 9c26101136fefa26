import { DropdownInputType, type DropdownOption, type FormFieldValue } from '@/network/wire/form';
import type { FieldValueEntry, FormState } from '../FormState';

// A filter keeps whole options, where other choices keep their ids: whoever filters shows the titles.

/** What `FilterView` gives, and starts from: one option or several by the category's name. */
export type FilterFormData = Readonly<
  Record<string, DropdownOption | readonly DropdownOption[] | null | undefined>
>;

export const inputTypeOf = ({ inputType }: FormFieldValue): string =>
  inputType ?? DropdownInputType.RADIO;

/** What was chosen since the filter was opened, else what it was opened with. */
const filterValue = ({ data, initialValue }: FieldValueEntry = {}) =>
  data === undefined ? initialValue : data;

/** The options that a category holds, whatever its kind. */
export function optionsIn(value: unknown): DropdownOption[] {
  return [value].flat().filter((each) => typeof each === 'object' && each !== null);
}

export function isChosen({ id }: DropdownOption, entry?: FieldValueEntry): boolean {
  return optionsIn(filterValue(entry)).some((option) => option.id === id);
}

/** Whether the category filters anything. */
export function hasValue(entry?: FieldValueEntry): boolean {
  return optionsIn(filterValue(entry)).length > 0;
}

/** The value of a category after a tap on one of its options. */
export function toggleOption(
  field: FormFieldValue,
  entry: FieldValueEntry | undefined,
  option: DropdownOption,
): DropdownOption | DropdownOption[] | null {
  if (inputTypeOf(field) === DropdownInputType.RADIO) {
    // An option that the filter was opened with is confirmed by the first tap.
    return isChosen(option, { data: entry?.data }) ? null : option;
  }
  const chosen = optionsIn(filterValue(entry));
  const others = chosen.filter(({ id }) => id !== option.id);
  return others.length < chosen.length ? others : [option, ...chosen];
}

/** A single choice that was taken back is there without a value. */
export function filterFormData({ fieldValueMap }: FormState): FilterFormData {
  return Object.fromEntries(
    [...fieldValueMap].map(([name, entry]) => [name, filterValue(entry) as FilterFormData[string]]),
  );
}
