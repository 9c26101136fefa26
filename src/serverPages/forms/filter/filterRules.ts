import { DropdownInputType, type DropdownOption, type FormFieldValue } from '@/network/wire/form';
import type { FieldValueEntry, FormState } from '../FormState';

// Other choice fields keep only the ids of the chosen options. Filters keep whole options, because
// their callers also show the titles.

/** The chosen options by the names of their categories. `FilterView` takes and returns these. */
export type FilterFormData = Readonly<
  Record<string, DropdownOption | readonly DropdownOption[] | null | undefined>
>;

export const inputTypeOf = ({ inputType }: FormFieldValue): string =>
  inputType ?? DropdownInputType.RADIO;

/**
 * The current choice. Until the user changes it, this is the one that the filter was opened with.
 */
const filterValue = ({ data, initialValue }: FieldValueEntry = {}) =>
  data === undefined ? initialValue : data;

/** The chosen options as a list, for categories with a single choice as well as with several. */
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

/** Returns the value of a category after a tap on one of its options. */
export function toggleOption(
  field: FormFieldValue,
  entry: FieldValueEntry | undefined,
  option: DropdownOption,
): DropdownOption | DropdownOption[] | null {
  if (inputTypeOf(field) === DropdownInputType.RADIO) {
    // If the filter was opened with the option, the first tap keeps it and the second removes it.
    return isChosen(option, { data: entry?.data }) ? null : option;
  }
  const chosen = optionsIn(filterValue(entry));
  const others = chosen.filter(({ id }) => id !== option.id);
  return others.length < chosen.length ? others : [option, ...chosen];
}

/** The choices of all categories. If the user has removed a single choice, its category is null. */
export function filterFormData({ fieldValueMap }: FormState): FilterFormData {
  return Object.fromEntries(
    [...fieldValueMap].map(([name, entry]) => [name, filterValue(entry) as FilterFormData[string]]),
  );
}
