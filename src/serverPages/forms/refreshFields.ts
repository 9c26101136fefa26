import {
  FormFieldType,
  type CheckboxFieldValue,
  type DateFieldValue,
  type DateRangeFieldValue,
  type FormFieldValue,
  type TextBoxFieldValue,
} from '@/network/wire/form';
import { isRecord, isSameData, listOf, ownEntry, textOf } from '@/platform/json';
import { choiceRule, preselected } from './choices/choice';
import { dateRules, validateDate } from './dates/typedDate';
import { startValueErrors, textErrors } from './fieldErrors';
import { followStart } from './followStart';
import type { FieldValueEntry, FormState, InitFormData } from './FormState';

/** A form's entry for one field, and where the entry comes from. */
export interface FieldContent {
  entry?: FieldValueEntry;
  /** Whether the entry comes from the user or the host, and not from the field's record. */
  isChanged: boolean;
}

type Contents = Pick<
  FormState,
  'fields' | 'fieldValueMap' | 'changedNames' | 'clientErrorMap' | 'serverErrorMap'
>;

/**
 * Returns the content of a form after the server has sent new records of its fields. The user's
 * input stays as far as the new records allow it. Everything else is taken from them.
 */
export function refreshFields(
  former: Contents,
  fields: readonly FormFieldValue[],
  initFormData?: InitFormData,
): Contents {
  const formerFields = new Map(former.fields.map((field) => [field.name, field]));
  const fieldValueMap = new Map<string, FieldValueEntry>();
  const changedNames = new Set<string>();
  for (const field of fields) {
    const { name } = field;
    if (name !== undefined) {
      const held = {
        entry: former.fieldValueMap.get(name),
        isChanged: former.changedNames.has(name),
      };
      const content = refreshField(formerFields.get(name), field, held, initFormData?.[name]);
      if (content.entry) {
        fieldValueMap.set(name, content.entry);
      }
      if (content.isChanged) {
        changedNames.add(name);
      }
    }
  }

  // Some rules compare fields with each other, so the errors need the values of all fields.
  const clientErrorMap = new Map<string, readonly string[]>();
  const serverErrorMap = new Map<string, string>();
  for (const field of fields) {
    const { name = '' } = field;
    const data = fieldValueMap.get(name)?.data;
    const isSame =
      isSameKind(formerFields.get(name), field) &&
      isSameData(data, former.fieldValueMap.get(name)?.data);
    const formerErrors = isSame ? former.clientErrorMap.get(name) : undefined;
    const errors = errorsOf(field, data, changedNames.has(name), formerErrors, { fieldValueMap });
    if (errors) {
      clientErrorMap.set(name, errors);
    }
    const refusal = former.serverErrorMap.get(name);
    // The user can't correct a disabled field, so its server error goes.
    if (isSame && refusal !== undefined && !field.disabled) {
      serverErrorMap.set(name, refusal);
    }
  }
  return { fields, fieldValueMap, changedNames, clientErrorMap, serverErrorMap };
}

/**
 * Returns the content of one field after the server has replaced the record `former` by `field`. A
 * new field has no former record. `given` is the start value from the form's host.
 */
export function refreshField(
  former: FormFieldValue | undefined,
  field: FormFieldValue,
  held: FieldContent,
  given?: unknown,
): FieldContent {
  const { entry, isChanged } = held;
  if (!former || !isSameKind(former, field)) {
    return { entry: startEntry(field, given), isChanged: false };
  }
  if (field.formFieldType === FormFieldType.CUSTOM) {
    // The custom field's view keeps its state, and reports its value once it has the new record.
    return held;
  }
  if (field.formFieldType === FormFieldType.DATE_RANGE) {
    return {
      entry: entry && { ...entry, data: refreshDatePair(former, field, entry.data) },
      isChanged,
    };
  }

  const data = entry?.data;
  const formerStart = startValue(former);
  const isOfHost = data !== undefined && hasContent(given);
  const isStart =
    (data !== undefined && isSameData(data, formerStart)) || (!isChanged && !isOfHost);
  // In a field that was disabled before, a value other than the start value can only come from the
  // host, and stays.
  const isLocked = field.disabled && !(former.disabled && isOfHost);
  if (!isLocked) {
    if (data === true && !isSameData(textsBeside(former), textsBeside(field))) {
      // The tick goes, because the user has agreed to a different text.
      return { entry: { data: false }, isChanged: true };
    }
    const left = isStart ? undefined : allowedPart(field, data);
    if (!isStart && (left !== undefined || data === undefined)) {
      return { entry: isSameData(left, data) ? entry : { ...entry, data: left }, isChanged: true };
    }
  }
  const start = startValue(field);
  // The field's view may have reformatted the start value, for example from "1,500" to "1500".
  const isCurrent = isSameData(data, start) || (!isChanged && isSameData(formerStart, start));
  return { entry: isCurrent ? entry : startEntry(field, given), isChanged: false };
}

/** Whether the same view draws both fields, so that one can take over the value of the other. */
function isSameKind(one: FormFieldValue | undefined, other: FormFieldValue): boolean {
  return (
    one !== undefined &&
    one.formFieldType === other.formFieldType &&
    one.customFieldData?.customFieldType === other.customFieldData?.customFieldType
  );
}

const startValues: Readonly<Record<string, (field: FormFieldValue) => unknown>> = {
  [FormFieldType.TEXT_BOX]: ({ value }) => value,
  [FormFieldType.CURRENCY]: ({ value }) => value,
  [FormFieldType.DATE]: ({ defaultValue }) => defaultValue,
  [FormFieldType.CHECKBOX]: ({ defaultValue }) => defaultValue,
  [FormFieldType.DROPDOWN]: ({ selectedOption, inputType }) =>
    choiceRule(inputType).read(preselected(selectedOption)),
};

const hasContent = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));

/** The start value in the field's record. */
function startValue(field: FormFieldValue): unknown {
  const start = ownEntry(startValues, field.formFieldType ?? '')?.(field);
  return hasContent(start) ? start : undefined;
}

/** The form's entry for a field that nobody has changed yet. */
function startEntry(field: FormFieldValue, given: unknown): FieldValueEntry | undefined {
  const data = startValue(field);
  return data === undefined && !hasContent(given) ? undefined : { data, initialValue: given ?? '' };
}

/**
 * The part of the user's input that the new record still allows. Only choices can become invalid,
 * when their options are gone or disabled.
 */
function allowedPart(field: FormFieldValue, data: unknown): unknown {
  const { formFieldType, options, selectedOption, inputType } = field;
  if (formFieldType !== FormFieldType.DROPDOWN || data === undefined) {
    return data;
  }
  const offered = listOf(options).filter(({ disabled }) => !disabled);
  const ids = new Set([...offered.map(({ id }) => id), preselected(selectedOption)].flat());
  const left = [data].flat().filter((id) => ids.has(id));
  if (choiceRule(inputType).isMultiple) {
    return left.length > 0 ? left : undefined;
  }
  return left.length === 1 ? left[0] : undefined;
}

/** The texts beside a checkbox. The user agrees to them by ticking it. */
function textsBeside(box: FormFieldValue): string[] {
  const { actionText, multipleActionText } = box as CheckboxFieldValue;
  return [actionText, ...listOf(multipleActionText)].map((text) => textOf(text?.value?.text));
}

/** The two dates that a range's view shows after the range's record has changed. */
export function refreshDateRange(
  former: DateRangeFieldValue,
  field: DateRangeFieldValue,
  { startDate, endDate }: { startDate: string; endDate: string },
) {
  const freshDate = (text: string, one: DateFieldValue = {}, other: DateFieldValue = {}) =>
    followStart(
      text,
      one.defaultValue ?? '',
      other.defaultValue ?? '',
      field.disabled || other.disabled,
    );
  return {
    startDate: freshDate(startDate, former.startDate, field.startDate),
    endDate: freshDate(endDate, former.endDate, field.endDate),
  };
}

/** The form's value of a date range after its record has changed. `data` has the dates by name. */
function refreshDatePair(former: DateRangeFieldValue, field: DateRangeFieldValue, data: unknown) {
  const pair = isRecord(data) ? data : {};
  const { startDate, endDate } = refreshDateRange(former, field, {
    startDate: textOf(pair[former.startDate?.name ?? '']),
    endDate: textOf(pair[former.endDate?.name ?? '']),
  });
  return { [field.startDate?.name ?? '']: startDate, [field.endDate?.name ?? '']: endDate };
}

/** Kinds of field that aren't validated here: their views find errors themselves or have none. */
const unvalidatedKinds: ReadonlySet<string | undefined> = new Set<FormFieldType>([
  'ACTION',
  'CHECKBOX',
  'CUSTOM',
  'DATE_RANGE',
  'DROPDOWN',
]);

/**
 * The errors of a field's value under the rules of its new record. As in a new form, the server's
 * own start values aren't validated, except that an amount may not be above its limit.
 */
function errorsOf(
  field: FormFieldValue,
  data: unknown,
  isChanged: boolean,
  formerErrors: readonly string[] | undefined,
  state: Pick<FormState, 'fieldValueMap'>,
): readonly string[] | undefined {
  if (unvalidatedKinds.has(field.formFieldType)) {
    return formerErrors;
  }
  if (field.disabled) {
    return undefined;
  }
  const text = textOf(data);
  const isChecked = isChanged || formerErrors !== undefined;
  if (field.formFieldType === FormFieldType.DATE) {
    const fault = isChecked ? validateDate(text, dateRules(field as DateFieldValue)) : undefined;
    return fault === undefined ? undefined : [fault];
  }
  const box = field as TextBoxFieldValue;
  const errors = isChecked ? textErrors(box, text, state) : startValueErrors(box, text);
  return errors.length > 0 ? errors : undefined;
}
