/*
 * Describes a form with a date field for each of several formats, and a date range.
 */
import type { DateFieldValue, DateFormatter, DateRangeFieldValue } from '@/network/wire/form';
import { formPage, formSlot } from '../../../builders/form.ts';

/**
 * Options come last and can override the defaults, even the format.
 */
const date = (
  name: string,
  label: string,
  dateFormatter: DateFormatter,
  options: DateFieldValue = {},
): DateFieldValue => ({ formFieldType: 'DATE', name, label, dateFormatter, ...options });

/**
 * The range has a name of its own besides those of its two ends.
 */
const period: DateRangeFieldValue = {
  formFieldType: 'DATE_RANGE',
  name: 'period',
  mandatory: true,
  startDate: { name: 'from', label: 'From', dateFormatter: 'DD_MM_YYYY' },
  endDate: { name: 'to', label: 'To' },
};

/**
 * Default and limit values are strings written in the field's own format, such as "04/2021" for
 * `MM_YYYY`.
 */
export const dates = formPage('Dates', [
  formSlot('dates', [
    date('birthday', 'Birthday', 'DD_MM'),
    date('due', 'Due', 'DD_MM_YY'),
    date('travel', 'Travel day', 'DD_MM_YYYY', { viewType: 'RICH' }),
    date('expiry', 'Card valid until', 'MM_YY', { subText: 'As printed on the card' }),
    date('since', 'Customer since', 'MM_YYYY', { defaultValue: '04/2021' }),
    date('born', 'Born', 'DD_MM_YYYY', { minValue: '01/01/1926', maxValue: '31/12/2008' }),
    period,
  ]),
]);
