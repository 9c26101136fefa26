/*
 * Keeps the two typed texts of a date range in local state and passes the pair to the form only
 * while it is acceptable. Typing or a host's date updates the state, the errors are worked out
 * anew in each render, and an effect then reports either the pair or `undefined`. The texts must
 * live here, because the form drops an unfinished range and couldn't give them back. Order is
 * checked last, after both dates are complete and free of errors of their own.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { DateFieldValue, DateFormatter, DateRangeFieldValue } from '@/network/wire/form';
import { WithErrorText } from '../ErrorText';
import type { FieldViewProps } from '../FieldMapper';
import { useFieldData } from '../FormsContext';
import { refreshDateRange } from '../refreshFields';
import { DateInput, useDateInputProps } from './DateField';
import {
  compareDateWithoutTime,
  dateRules,
  getDateFormat,
  readDate,
  validateDate,
} from './typedDate';

/** The two typed dates, and the error of each date by itself. */
interface TypedRange {
  startDate: string;
  endDate: string;
  startDateError?: string;
  endDateError?: string;
}

/**
 * Takes the place of a date that the record lacks, so that both inputs are still drawn.
 */
const noDate: DateFieldValue = {};

/** Two dates. The form has a value only while both are complete, valid and in order. */
export function DateRangeField({ field, onChange }: FieldViewProps<DateRangeFieldValue>) {
  const { formatViewStylesForUI } = useStyles();
  const start = field.startDate ?? noDate;
  const end = field.endDate ?? noDate;
  // The start date's layout holds for both inputs, since the two texts are compared part by part.
  // A layout on the end date's record has no effect.
  const layout = getDateFormat(start.dateFormatter);
  const held = useFieldData(field.name) as Partial<Record<string, string>> | undefined;
  // The record is kept beside the texts so that a later render can notice a new one. A pair that
  // the form already holds comes before the default values.
  const [range, setRange] = useState(() => ({
    field,
    startDate: held?.[start.name ?? ''] ?? start.defaultValue ?? '',
    endDate: held?.[end.name ?? ''] ?? end.defaultValue ?? '',
    interacted: false,
  }));
  if (range.field !== field) {
    // The form holds only valid ranges, so the view keeps the typed texts and adapts them itself.
    setRange({ ...refreshDateRange(range.field, field, range), field, interacted: false });
  }
  // Merges into the latest state and not into the `range` of this render. Both inputs can enter a
  // host's date in the same round of effects, and the second would otherwise undo the first.
  const change = (part: Partial<typeof range>) => setRange((former) => ({ ...former, ...part }));
  const handleStartDateChange: RangeEndProps['onChange'] = (text, isTyped) =>
    change({ startDate: text, interacted: isTyped });
  const handleEndDateChange: RangeEndProps['onChange'] = (text, isTyped) =>
    change({ endDate: text, interacted: isTyped });

  const { startDate, endDate, interacted } = range;
  const startDateError = dateError(start, startDate, layout);
  const { isAccepted, endDateError } = checkRange(
    { startDate, endDate, startDateError, endDateError: dateError(end, endDate, layout) },
    layout,
  );

  // An unacceptable range is reported as `undefined`, so the form loses the earlier pair as soon
  // as one date is broken or incomplete.
  const report = useEffectEvent(() => {
    const pair = { [start.name ?? '']: startDate, [end.name ?? '']: endDate };
    onChange(isAccepted ? pair : undefined, interacted);
  });
  // `isAccepted` is listed because a new record can change the limits while both texts stay the
  // same. A new `onChange` function alone causes no report.
  useEffect(() => report(), [startDate, endDate, isAccepted]);

  return (
    <View style={[styles.range, formatViewStylesForUI(field.containerStyle)]}>
      <RangeEnd
        field={start}
        layout={layout}
        text={startDate}
        error={startDateError}
        readOnly={field.disabled || start.disabled}
        onChange={handleStartDateChange}
      />
      <RangeEnd
        field={end}
        layout={layout}
        text={endDate}
        error={endDateError}
        readOnly={field.disabled || end.disabled}
        onChange={handleEndDateChange}
      />
    </View>
  );
}

interface RangeEndProps {
  field: DateFieldValue;
  layout: DateFormatter;
  text: string;
  error?: string;
  readOnly?: boolean;
  onChange: (text: string, interacted: boolean) => void;
}

/**
 * The shared layout comes after the spread props and so replaces the field's own. No `onError` is
 * passed: the error shown is the one that the range works out, which can also concern both dates
 * together.
 */
function RangeEnd({ field, layout, text, error, readOnly, onChange }: RangeEndProps) {
  const { formatTextStylesForUI } = useStyles();
  return (
    <View>
      <WithErrorText
        text={error}
        variant={TypographyVariant.Body1}
        weight={FontWeight.Medium}
        style={formatTextStylesForUI({ fontSize: 12, fontWeight: 'medium', color: '#FA2617' })}
      >
        <DateInput
          {...useDateInputProps(field, field.inputStyle)}
          text={text}
          dateFormat={layout}
          readOnly={readOnly}
          isErrored={Boolean(error)}
          onChange={onChange}
        />
      </WithErrorText>
    </View>
  );
}

/** The error of one date by itself. The server's own start date is always accepted. */
function dateError(field: DateFieldValue, text: string, dateFormat: DateFormatter) {
  // Only the layout and the limits count here, as the field's rule list is left out.
  const rules = { ...dateRules(field), dateFormat, validationRuleList: undefined };
  return text === field.defaultValue ? undefined : validateDate(text, rules);
}

/** Checks both dates together, and returns the error to show below the end date. */
export function checkRange(
  { startDate, endDate, startDateError, endDateError }: TypedRange,
  layout: DateFormatter,
): { isAccepted: boolean; endDateError?: string } {
  // An empty date has no error, so the length check is what keeps "" with "05/01/2024" from being
  // accepted. The lengths are compared with `>=` because a default value isn't validated and may
  // be longer than the layout.
  const isReadable =
    startDate.length >= layout.length &&
    endDate.length >= layout.length &&
    !startDateError &&
    !endDateError;
  // Unreadable dates must not get this far: readDate fills missing parts with 1 January 2000, and
  // a half-typed date could then seem to be out of order.
  if (isReadable && !isStartDateLessThanEndDate(startDate, endDate, layout)) {
    return { isAccepted: false, endDateError: 'End Date cannot be before start date' };
  }
  return { isAccepted: isReadable, endDateError };
}

/** Whether the dates are in order. Both may be the same day. */
function isStartDateLessThanEndDate(start: string, end: string, layout: DateFormatter): boolean {
  // Without a year in the layout both dates fall in 2000, so "15/12" to "15/01" is out of order.
  return compareDateWithoutTime(parseDate(start, layout), parseDate(end, layout)) <= 0;
}

/** Reads a date. A period may begin in the last century, so two-digit years after 50 are 19xx. */
function parseDate(text: string, layout: DateFormatter) {
  const date = readDate(text, layout);
  // "99" is first read as 2099 and becomes 1999, so "01/12/99" comes before "01/01/00". "50" stays
  // 2050 but "51" becomes 1951, which puts "01/12/50" after "01/12/51".
  const isLastCentury = layout.endsWith('_YY') && date.year > 2050;
  return isLastCentury ? { ...date, year: date.year - 100 } : date;
}

const styles = StyleSheet.create({ range: { gap: 12 } });
