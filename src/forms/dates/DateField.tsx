/*
 * Joins a date field's record to the date input: format, rules and styles come from the record,
 * the text comes from the form's data, and changes and errors go straight to the callbacks of the
 * field's owner.
 */
import { useStyles } from '@/designsystem/styles/useStyles';
import type { DateFieldValue } from '@/network/wire/form';
import type { FieldViewProps } from '../FieldMapper';
import { useFieldData } from '../FormsContext';
import { DateInput, dateInputProps } from './DateInput';
import { getDateFormat } from './typedDate';

export function DateField({ field, onChange, onError, isErrored }: FieldViewProps<DateFieldValue>) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  // The form may hold nothing for this name yet, or something other than a text; the input then
  // starts empty.
  const held = useFieldData(field.name);
  return (
    <DateInput
      {...dateInputProps(field)}
      text={typeof held === 'string' ? held : ''}
      dateFormat={getDateFormat(field.dateFormatter)}
      validationRuleList={field.validationRuleList}
      autoFocus={field.autoFocus}
      isErrored={isErrored}
      componentStyles={{
        containerStyle: formatViewStylesForUI(field.containerStyle),
        outerContainerStyle: formatViewStylesForUI(field.outerContainerStyle),
        inputStyle: formatTextStylesForUI(field.title?.style),
      }}
      onChange={onChange}
      onError={onError}
    />
  );
}
