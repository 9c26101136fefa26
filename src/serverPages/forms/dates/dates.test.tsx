/*
 * Checks typed dates on two levels. The tables call the pure functions for typing, validation and
 * range order directly, with expected texts that show each separator. The last two tests draw a
 * whole form and read back its values and errors, which covers what the functions can't show:
 * where a start text comes from, whether a change counts as interaction, and when a range loses
 * its value. Form tests call drawForm first and then type or hand over new host data.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { DateFormatter, FormFieldValue } from '@/network/wire/form';
import type { FormState, InitFormData } from '../FormState';
import { ZeniForm } from '../ZeniForm';
import { checkRange } from './DateRangeField';
import { handleDateChange, validateDate, type DateRules } from './typedDate';

// Replaces the entire module with this one hook, so anything else imported from it would be
// undefined here.
jest.mock('@react-navigation/native', () => ({ useIsFocused: () => true }));

/** Types each key at the end of the text, and returns the text after each. "<" deletes. */
function typed(keys: string, layout: DateFormatter): string[] {
  let text = '';
  return keys.split('').map((key) => {
    // The shown text is fed back in as the former text, so a wrong separator would carry over into
    // the steps after it. No caret is passed, which means that a shorter text is always taken as
    // deleting.
    text = handleDateChange(text, key === '<' ? text.slice(0, -1) : text + key, layout);
    return text;
  });
}

// The last column lists the text after each key, parted by spaces. In the row "05<<<" it ends with
// a space, because the final text is empty and splitting turns that into an empty last entry.
test.each<[DateFormatter, string, string]>([
  ['DD_MM', '12055', '1 12/ 12/0 12/05 12/05'],
  ['DD_MM_YY', '120524', '1 12/ 12/0 12/05/ 12/05/2 12/05/24'],
  ['DD_MM_YYYY', '12052024', '1 12/ 12/0 12/05/ 12/05/2 12/05/20 12/05/202 12/05/2024'],
  ['MM_YY', '0527', '0 05/ 05/2 05/27'],
  ['MM_YYYY', '052027', '0 05/ 05/2 05/20 05/202 05/2027'],
  // A digit that is typed after a deleted "/" brings the "/" back.
  ['DD_MM', '12<3', '1 12/ 12 12/3'],
  ['DD_MM_YY', '1205<<<3', '1 12/ 12/0 12/05/ 12/05 12/0 12 12/3'],
  ['DD_MM_YYYY', '1205<2', '1 12/ 12/0 12/05/ 12/05 12/05/2'],
  ['MM_YY', '05<<<', '0 05/ 05 0 '],
  ['MM_YYYY', '052<<2', '0 05/ 05/2 05 0 02/'],
  // The user may also type the "/".
  ['DD_MM_YYYY', '7/5/2', '7 07/ 07/5 07/05/ 07/05/2'],
  ['MM_YY', '12/27', '1 12/ 12/ 12/2 12/27'],
])('%s: typing %s shows %s', (layout, keys, texts) => {
  expect(typed(keys, layout)).toEqual(texts.split(' '));
});

// A text that isn't longer than before is regrouped without padding: "1/05/2024" has the digits
// 1052024 and becomes "10/52/024". Typing the missing 1 in front then gives 11052024, and the date
// is whole again. A longer text has its single digits padded, so "7/5/2024" becomes "07/05/2024".
// "123456/" is refused because its first separator comes after six digits.
test.each<[DateFormatter, before: string, now: string, shown: string]>([
  ['DD_MM_YYYY', '12/05/2024', '1/05/2024', '10/52/024'],
  ['DD_MM_YYYY', '10/52/024', '110/52/024', '11/05/2024'],
  ['DD_MM_YYYY', '12/05/2024', '1205/2024', '12/05/2024'],
  ['MM_YY', '12/27', '1/27', '12/7'],
  ['MM_YY', '12/7', '112/7', '11/27'],
  ['DD_MM_YYYY', '', '12052024', '12/05/2024'],
  ['DD_MM_YYYY', '', '7/5/2024', '07/05/2024'],
  ['DD_MM_YYYY', '', '7-5-2024', '07/05/2024'],
  // These changes are refused.
  ['DD_MM_YYYY', '', '123456/', ''],
  ['DD_MM', '12/05', '12905', '12/05'],
  // A server's text that is too long can still be deleted.
  ['DD_MM_YY', '12/05/2024', '12/05/202', '12/05/202'],
])('%s: "%s" changed to "%s" shows "%s"', (layout, before, now, shown) => {
  expect(handleDateChange(before, now, layout)).toBe(shown);
});

// Here each new text is shorter than the old one. With the caret at 9, the end of "7/12/2024", it
// counts as pasted and the day is padded. With the caret at 1 it counts as an edit, and the digits
// 7122024 are regrouped. "25/12/" is no paste although the caret is at its end, since the old text
// begins with it.
test.each<[before: string, now: string, caret: number, shown: string]>([
  ['25/12/2024', '7/5/2024', 8, '07/05/2024'],
  // Only the caret tells a pasted date from a digit typed over the day.
  ['25/12/2024', '7/12/2024', 9, '07/12/2024'],
  ['25/12/2024', '7/12/2024', 1, '71/22/024'],
  ['25/12/2024', '123456/', 7, '25/12/2024'],
  ['25/12/2024', '25/12/', 6, '25/12'],
])('%s changed to %s with the caret at %d shows %s', (before, now, caret, shown) => {
  expect(handleDateChange(before, now, 'DD_MM_YYYY', caret)).toBe(shown);
});

/**
 * The limits include their own day, so 30/06/2024 passes and 01/07/2024 doesn't.
 */
const bounds = { label: 'Born', minDate: '01/01/2000', maxDate: '30/06/2024' };
const tooLate = 'Born cannot be greater than 30/06/2024';
/**
 * Paired with an empty text below, to show that the rule list is applied before an empty date is
 * let through.
 */
const digitsOnly = [{ ruleType: 'REGEX', regex: '1', errorMessage: 'No 1' } as const];

// Missing parts are read as day 1, month 1 and year 2000. So "29/02" is valid without a year,
// because 2000 is a leap year, and "07/24" means 1 July 2024, one day past the limit. The limit
// "12/30" is long enough for MM_YY but is read as day 12 of month 30, so it sets no limit.
test.each<[DateFormatter, string, string | undefined, Partial<DateRules>?]>([
  ['DD_MM_YYYY', '', undefined, bounds],
  ['DD_MM_YYYY', '31/04/2026', 'Invalid Date'],
  ['DD_MM_YYYY', '29/02/2023', 'Invalid Date'],
  ['DD_MM', '29/02', undefined],
  ['DD_MM_YY', '12/05/2', 'Invalid Date'],
  ['MM_YY', '13/27', 'Invalid Date'],
  ['DD_MM_YYYY', '30/06/2024', undefined, bounds],
  ['DD_MM_YYYY', '01/07/2024', tooLate, bounds],
  ['DD_MM_YYYY', '01/07/2024', 'Too late', { ...bounds, maxDateErrorMsg: 'Too late' }],
  ['DD_MM_YYYY', '31/12/1999', 'Born cannot be less than 01/01/2000', bounds],
  [
    'DD_MM_YY',
    '01/07/24',
    'Born cannot be greater than 30/06/24',
    { ...bounds, maxDate: '30/06/24' },
  ],
  ['MM_YY', '07/24', tooLate, bounds],
  // Limits that aren't dates are ignored.
  ['MM_YY', '07/31', undefined, { maxDate: '12/30' }],
  ['MM_YYYY', '07/2031', undefined, { maxDate: '12/2030' }],
  ['DD_MM_YYYY', '', 'No 1', { validationRuleList: digitsOnly }],
])('the error of the %s date "%s" is: %s', (dateFormat, text, message, rules = {}) => {
  // Rows without a fourth entry run with no limits and no rules, so they test only the layout and
  // the calendar.
  expect(validateDate(text, { dateFormat, ...rules })).toBe(message);
});

test.each<[DateFormatter, string, string, boolean]>([
  ['DD_MM_YYYY', '05/01/2024', '05/01/2024', true],
  ['DD_MM_YYYY', '10/01/2024', '05/01/2024', false],
  ['DD_MM_YY', '01/12/21', '01/01/24', true],
  ['DD_MM_YY', '01/12/99', '01/01/00', true],
  ['DD_MM_YY', '01/12/50', '01/12/51', false],
  ['MM_YY', '12/99', '01/00', true],
  ['DD_MM', '15/12', '15/01', false],
])('the %s range from %s to %s is in order: %s', (layout, startDate, endDate, isInOrder) => {
  // No errors of the single dates are passed in, so with complete texts the result depends on the
  // order alone.
  const { isAccepted, endDateError } = checkRange({ startDate, endDate }, layout);
  expect([isAccepted, endDateError]).toEqual([
    isInOrder,
    isInOrder ? undefined : 'End Date cannot be before start date',
  ]);
});

/** Draws a form with these fields, and returns functions to read its values and errors. */
async function drawForm(fields: FormFieldValue[], initFormData?: InitFormData) {
  // Overwritten on each report from the form, so the returned readers see the latest state and not
  // the one from when the form was drawn.
  let state: FormState | undefined;
  const form = (data?: InitFormData) => (
    <ZeniForm.Form
      fields={fields}
      initFormData={data}
      onFormStateChange={(next) => (state = next)}
    />
  );
  const { rerender } = await render(form(initFormData));
  // Waits until an input is there. The pattern matches any label that isn't empty, so this works
  // for whatever fields a test passes.
  await screen.findAllByLabelText(/./);
  return {
    entry: (name: string) => state?.fieldValueMap.get(name),
    errors: (name: string) => state?.clientErrorMap.get(name),
    // Passes the same `fields` array again, so only the host's data is new and the records are
    // not.
    give: (data: InitFormData) => rerender(form(data)),
  };
}

/**
 * Sends the whole text in one change and without a caret, as if it had been entered at once.
 */
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

test('a date starts with its default or else the host’s date, and takes later dates from the host', async () => {
  const date = { formFieldType: 'DATE', dateFormatter: 'DD_MM_YYYY' } as const;
  const form = await drawForm(
    [
      { ...date, name: 'a', label: 'A', defaultValue: '31/04/2020' },
      { ...date, name: 'b', label: 'B' },
    ],
    { a: '01012020', b: '31042020' },
  );
  expect(screen.getByLabelText('A').props.value).toBe('31/04/2020');
  // The default is no real date, yet it has no error: the input validates only on a change, and
  // the host's date for "a" was not taken.
  expect(form.errors('a')).toBeUndefined();
  expect(screen.getByLabelText('B').props.value).toBe('31/04/2020');
  // The host's date did go through a change, so it was validated, but filling an empty input at
  // the start is no interaction.
  expect(form.entry('b')).toEqual({ data: '31/04/2020', interacted: false });
  expect(form.errors('b')).toEqual(['Invalid Date']);

  // "a" is missing from the new data, so its input keeps its text. The date for "b" replaces the
  // one shown and now counts as interaction.
  await form.give({ b: '30042020' });
  expect(screen.getByLabelText('A').props.value).toBe('31/04/2020');
  expect(form.entry('b')).toEqual({ data: '30/04/2020', interacted: true });
  expect(form.errors('b')).toBeUndefined();

  await type('B', '');
  expect(form.entry('b')).toBeUndefined();
});

test('a range has a value only while both dates are valid and in order', async () => {
  const message = 'End Date cannot be before start date';
  // The end date has no layout of its own and is read with the one of the start date.
  const form = await drawForm([
    {
      formFieldType: 'DATE_RANGE',
      name: 'period',
      startDate: { name: 'from', label: 'From', dateFormatter: 'DD_MM_YYYY' },
      endDate: { name: 'to', label: 'To', defaultValue: '05/01/2024' },
    } as FormFieldValue,
  ]);
  await type('From', '10/01/2024');
  expect(screen.getByText(message)).toBeTruthy();
  // Both dates are valid by themselves here. Their order alone keeps the form without a value.
  expect(form.entry('period')).toBeUndefined();

  await type('From', '04/01/2024');
  expect(screen.queryByText(message)).toBeNull();
  expect(form.entry('period')).toEqual({
    data: { from: '04/01/2024', to: '05/01/2024' },
    interacted: true,
  });

  // Removing one digit makes the end date incomplete, and the pair that the form held a moment ago
  // must go.
  await type('To', '05/01/202');
  expect(screen.getByText('Invalid Date')).toBeTruthy();
  expect(form.entry('period')).toBeUndefined();
});
