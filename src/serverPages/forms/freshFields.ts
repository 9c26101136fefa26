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
import { startErrors, textErrors } from './fieldErrors';
import { followStart } from './followStart';
import type { FieldValueEntry, FormState, InitFormData } from './FormState';

/** What a form holds for one field. */
export interface FieldContent {
  entry?: FieldValueEntry;
  /** It comes from the user or the host, not from the field's record. */
  isChanged: boolean;
}

type Contents = Pick<
  FormState,
  'fields' | 'fieldValueMap' | 'changedNames' | 'clientErrorMap' | 'serverErrorMap'
>;

/**
 * What a form holds once the server describes it anew. What the user has done stays as far as the
 * new records allow it; all else follows them.
 */
export function freshContents(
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
      const content = freshContent(formerFields.get(name), field, held, initFormData?.[name]);
      if (content.entry) {
        fieldValueMap.set(name, content.entry);
      }
      if (content.isChanged) {
        changedNames.add(name);
      }
    }
  }

  // Some rules compare fields, so all contents have to be known first.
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
    // The user can't correct a field that is locked by now, so its refusal goes.
    if (isSame && refusal !== undefined && !field.disabled) {
      serverErrorMap.set(name, refusal);
    }
  }
  return { fields, fieldValueMap, changedNames, clientErrorMap, serverErrorMap };
}

/** What a field holds after its record has changed. A field without a former record is new. */
export function freshContent(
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
    // Its view has texts of its own, and reports what the new record makes of them.
    return held;
  }
  if (field.formFieldType === FormFieldType.DATE_RANGE) {
    return { entry: entry && { ...entry, data: freshPair(former, field, entry.data) }, isChanged };
  }

  const data = entry?.data;
  const formerStart = startValue(former);
  const isOfHost = data !== undefined && hasContent(given);
  const isStart =
    (data !== undefined && isSameData(data, formerStart)) || (!isChanged && !isOfHost);
  // If the field was locked before, another value than its start can only come from the host, and
  // stays.
  const isLocked = field.disabled && !(former.disabled && isOfHost);
  if (!isLocked) {
    if (data === true && !isSameData(textsBeside(former), textsBeside(field))) {
      // The user has agreed to another text.
      return { entry: { data: false }, isChanged: true };
    }
    const left = isStart ? undefined : allowedPart(field, data);
    if (!isStart && (left !== undefined || data === undefined)) {
      return { entry: isSameData(left, data) ? entry : { ...entry, data: left }, isChanged: true };
    }
  }
  const start = startValue(field);
  // Its view may have put the start value into another form, such as "1500" for "1,500".
  const isCurrent = isSameData(data, start) || (!isChanged && isSameData(formerStart, start));
  return { entry: isCurrent ? entry : startEntry(field, given), isChanged: false };
}

/** Whether both are drawn by the same view, so that one can take over what the other holds. */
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

/** What the record has the field start with. */
function startValue(field: FormFieldValue): unknown {
  const start = ownEntry(startValues, field.formFieldType ?? '')?.(field);
  return hasContent(start) ? start : undefined;
}

/** What the form holds for a field that nobody has touched. */
function startEntry(field: FormFieldValue, given: unknown): FieldValueEntry | undefined {
  const data = startValue(field);
  return data === undefined && !hasContent(given) ? undefined : { data, initialValue: given ?? '' };
}

/** What the record still allows of a user's entry: only choices can be ruled out. */
function allowedPart(field: FormFieldValue, data: unknown): unknown {
  const { formFieldType, options, selectedOption, inputType } = field;
  if (formFieldType !== FormFieldType.DROPDOWN || data === undefined) {
    return data;
  }
  const offered = listOf(options).filter(({ disabled }) => !disabled);
  const ids = new Set([...offered.map(({ id }) => id), preselected(selectedOption)].flat());
  const left = [data].flat().filter((id) => ids.has(id));
  if (choiceRule(inputType).isSeveral) {
    return left.length > 0 ? left : undefined;
  }
  return left.length === 1 ? left[0] : undefined;
}

/** What the user reads beside a box, and agrees to by ticking it. */
function textsBeside(box: FormFieldValue): string[] {
  const { actionText, multipleActionText } = box as CheckboxFieldValue;
  return [actionText, ...listOf(multipleActionText)].map((text) => textOf(text?.value?.text));
}

/** The two dates of a range after its record has changed. */
export function freshDates(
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

/** The same for what the form holds of them, by their names. */
function freshPair(former: DateRangeFieldValue, field: DateRangeFieldValue, data: unknown) {
  const pair = isRecord(data) ? data : {};
  const { startDate, endDate } = freshDates(former, field, {
    startDate: textOf(pair[former.startDate?.name ?? '']),
    endDate: textOf(pair[former.endDate?.name ?? '']),
  });
  return { [field.startDate?.name ?? '']: startDate, [field.endDate?.name ?? '']: endDate };
}

/** Kinds that aren't checked here: their views have no errors, or find them themselves. */
const unchecked: ReadonlySet<string | undefined> = new Set<FormFieldType>([
  'ACTION',
  'CHECKBOX',
  'CUSTOM',
  'DATE_RANGE',
  'DROPDOWN',
]);

/**
 * What is wrong with a field's content under the new record's rules. As in a new form, the rules
 * don't apply to the server's own start values, except for the limit of an amount.
 */
function errorsOf(
  field: FormFieldValue,
  data: unknown,
  isChanged: boolean,
  formerErrors: readonly string[] | undefined,
  state: Pick<FormState, 'fieldValueMap'>,
): readonly string[] | undefined {
  if (unchecked.has(field.formFieldType)) {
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
  const errors = isChecked ? textErrors(box, text, state) : startErrors(box, text);
  return errors.length > 0 ? errors : undefined;
}
