/*
 * Checks what a form keeps of the user's entries, ticks and errors once its fields are described
 * anew. A case builds a form from the old record, replays the user's change through `FormReducer`,
 * then sends the new record with `getFieldsAction` and looks at the resulting state. `expectFresh`
 * does this for one field and serves most of the tables. Ticks, corrected start values, host
 * values and refusals need other actions or arguments, so their tests build the states themselves.
 */
import type {
  CheckboxFieldValue,
  ConsentValue,
  DateFieldValue,
  DateRangeFieldValue,
  DropdownFieldValue,
  FormFieldValue,
  TextBoxFieldValue,
} from '@/network/wire/form';
import {
  FormReducer,
  getConsentAction,
  getConsentTickAction,
  getErrorAction,
  getFieldsAction,
  getInitialFormState,
  getServerErrorMapAction,
  getValueChangeAction,
} from './FormState';

/**
 * Without `user` the field is untouched, whereas `''` means that the user has emptied it. A `held`
 * or `error` that is left out is expected to be undefined, so an emptied box has to hold undefined
 * and not `''`.
 */
type Case<Field> = [
  string,
  old: Field,
  fresh: Field,
  then: { user?: unknown; held?: unknown; error?: string },
];

/** What the field holds, and what is wrong with it, once its record has changed. */
function expectFresh(old: FormFieldValue, fresh: FormFieldValue, user?: unknown) {
  // Both records get the same name because contents are matched by name. Under another name the
  // field would count as new and lose its entry.
  const first = getInitialFormState([{ ...old, name: 'field' }]);
  // A change marks the field as the user's even if its value is empty, so an untouched field must
  // not get one.
  const changed =
    user === undefined ? first : FormReducer(first, getValueChangeAction('field', user));
  const { fieldValueMap, clientErrorMap } = FormReducer(
    changed,
    getFieldsAction([{ ...fresh, name: 'field' }]),
  );
  // The expectation is still open here: a case checks nothing until it calls a matcher on it. Only
  // the first error is compared.
  return expect([fieldValueMap.get('field')?.data, clientErrorMap.get('field')?.[0]]);
}

const digits = [{ ruleType: 'REGEX', regex: '^\\d+$', errorMessage: 'Digits only' } as const];

// The rows about new rules keep the text and add an error, since a changed field is checked again
// under the new record. In the last row 12 masked characters leave room for 4, so the 5 of "12345"
// are too many.
test.each<Case<TextBoxFieldValue>>([
  ['an untouched text follows', { value: '500' }, { value: '1200' }, { held: '1200' }],
  ['an untouched text goes', { value: '500' }, {}, {}],
  ['an empty box takes a first text', {}, { value: 'Rent' }, { held: 'Rent' }],
  ['a typed text stays', { value: 'Rent' }, { value: 'Food' }, { user: 'Gift', held: 'Gift' }],
  ['an emptied box stays empty', { value: 'Rent' }, { value: 'Food' }, { user: '' }],
  ['a locked box follows', {}, { value: '1200', disabled: true }, { user: '7', held: '1200' }],
  [
    'a new rule counts',
    {},
    { validationRuleList: digits },
    { user: 'a', held: 'a', error: 'Digits only' },
  ],
  [
    'a new pattern counts',
    {},
    { validationRegex: '^\\d+$' },
    { user: 'a', held: 'a', error: 'Invalid text' },
  ],
  [
    'a new length counts',
    {},
    { label: 'Note', maxCharacters: 3 },
    { user: 'Rent', held: 'Rent', error: 'Note cannot be longer than 3 characters' },
  ],
  [
    'a new length of a masked number counts',
    { inputType: 'MASKED_NUMBER' },
    { inputType: 'MASKED_NUMBER', label: 'Card', maskLength: 12 },
    { user: '12345', held: '12345', error: 'Card cannot be longer than 4 characters' },
  ],
])('text: %s', (_, old, fresh, { user, held, error }) => {
  // Both records need the same `formFieldType`, or the field would start afresh instead of keeping
  // its entry.
  const box = { formFieldType: 'TEXT_BOX' } as const;
  expectFresh({ ...old, ...box }, { ...fresh, ...box }, user).toEqual([held, error]);
});

const aboveLimit = { held: '3000', error: 'Amount cannot be more than 1000' };

// The limit also applies to an amount that nobody has touched: the server's own 3000 is above 1000
// and gets the error. A locked field isn't checked, so the same amount passes there.
test.each<Case<TextBoxFieldValue>>([
  ['a typed one', {}, { maxAmount: 1000 }, { user: '3000', ...aboveLimit }],
  ['a start value', { value: '3000' }, { value: '3000', maxAmount: 1000 }, aboveLimit],
  ['a locked one', {}, { value: '3000', maxAmount: 1000, disabled: true }, { held: '3000' }],
])('an amount above a new limit: %s', (_, old, fresh, { user, held, error }) => {
  const amount = { formFieldType: 'CURRENCY', inputType: 'CURRENCY', label: 'Amount' } as const;
  expectFresh({ ...old, ...amount }, { ...fresh, ...amount }, user).toEqual([held, error]);
});

const a = { id: 'a' };
const b = { id: 'b' };
const c = { id: 'c' };
const options = [a, b, c];
const withoutB = [a, { ...b, disabled: true }, c];

// When the user's "b" is no longer offered, the field falls back to the new record's selection:
// "c" in one row, nothing in the row where "b" is only disabled. An untouched field takes over a
// preselected id even if no option has it, such as "x".
test.each<Case<DropdownFieldValue>>([
  ['an untouched one follows', { selectedOption: a }, { selectedOption: b }, { held: 'b' }],
  ['a chosen one stays', { selectedOption: a }, { selectedOption: c }, { user: 'b', held: 'b' }],
  ['one that went', {}, { options: [a, c], selectedOption: c }, { user: 'b', held: 'c' }],
  ['a disabled one', {}, { options: withoutB }, { user: 'b' }],
  ['a locked field', {}, { disabled: true, selectedOption: a }, { user: 'b', held: 'a' }],
  ['a preselected one without an option', {}, { selectedOption: { id: 'x' } }, { held: 'x' }],
])('choice: %s', (_, old, fresh, { user, held }) => {
  const field = { formFieldType: 'DROPDOWN', options } as const;
  expectFresh({ ...field, ...old }, { ...field, ...fresh }, user).toEqual([held, undefined]);
});

// From "c" and "b" only "c" is left. If "b" was the sole choice, nothing is left of it, and the
// server's selection of "a" comes in.
test('of several choices those stay that are still offered', () => {
  const field = { formFieldType: 'DROPDOWN', inputType: 'CHECKBOX', options } as const;
  expectFresh(field, { ...field, options: withoutB }, ['c', 'b']).toEqual([['c'], undefined]);
  expectFresh(field, { ...field, options: withoutB, selectedOption: [a] }, ['b']).toEqual([
    ['a'],
    undefined,
  ]);
});

const first = { defaultValue: '01/05/2024' };
const second = { defaultValue: '02/05/2024' };
const typed = { user: '03/05/2024', held: '03/05/2024' };

// A date that breaks a new limit isn't removed: 03/05/2024 stays although the latest date is now
// 01/01/2024, and only gains the error.
test.each<Case<DateFieldValue>>([
  ['an untouched one follows', first, second, { held: '02/05/2024' }],
  ['a typed one stays', first, second, typed],
  [
    'a new limit counts',
    {},
    { maxValue: '01/01/2024', maxValueError: 'Too late' },
    { ...typed, error: 'Too late' },
  ],
  ['a locked one follows', {}, { ...second, disabled: true }, { ...typed, held: '02/05/2024' }],
])('date: %s', (_, old, fresh, { user, held, error }) => {
  const date = { formFieldType: 'DATE', dateFormatter: 'DD_MM_YYYY' } as const;
  expectFresh({ ...old, ...date }, { ...fresh, ...date }, user).toEqual([held, error]);
});

test('of a range each date follows by itself', () => {
  const range = (from: string, to: string, more?: DateFieldValue): FormFieldValue =>
    ({
      formFieldType: 'DATE_RANGE',
      startDate: { name: 'from', defaultValue: from },
      endDate: { name: 'to', defaultValue: to, ...more },
    }) as DateRangeFieldValue;
  const old = range('01/24', '02/24');
  // Each date is compared with its own old start value. "01/24" still equals it and becomes
  // "12/23", while "05/24" differs from "02/24" and stays. Once the end date alone is disabled, it
  // has to take "03/24".
  const user = { from: '01/24', to: '05/24' };
  expectFresh(old, range('12/23', '03/24'), user).toEqual([
    { from: '12/23', to: '05/24' },
    undefined,
  ]);
  expectFresh(old, range('12/23', '03/24', { disabled: true }), user).toEqual([
    { from: '12/23', to: '03/24' },
    undefined,
  ]);
});

const box = (text: string, more?: CheckboxFieldValue): CheckboxFieldValue => ({
  formFieldType: 'CHECKBOX',
  name: 'terms',
  actionText: { value: { text } },
  ...more,
});

// The last two columns are the user's own tick, undefined if the box is untouched, and the
// expected one. A tick belongs to the text beside it, so a new text clears it even where the
// server ticks the box by default. A box that the user has cleared isn't ticked again either,
// unless it is locked.
test.each<[string, CheckboxFieldValue, CheckboxFieldValue, boolean | undefined, boolean]>([
  ['stays beside the same text', box('A'), box('A'), true, true],
  ['goes with its text', box('A'), box('B'), true, false],
  [
    'goes with a text that follows',
    box('A'),
    box('A', { multipleActionText: [{ value: { text: 'B' } }] }),
    true,
    false,
  ],
  [
    'goes although it was the server’s',
    box('A', { defaultValue: true }),
    box('B', { defaultValue: true }),
    undefined,
    false,
  ],
  ['follows the server', box('A'), box('A', { defaultValue: true }), undefined, true],
  [
    'is not put back',
    box('A', { defaultValue: true }),
    box('B', { defaultValue: true }),
    false,
    false,
  ],
  [
    'is the server’s in a locked box',
    box('A'),
    box('A', { defaultValue: true, disabled: true }),
    false,
    true,
  ],
])('a tick %s', (_, old, fresh, user, isTicked) => {
  const first = getInitialFormState([old]);
  const changed =
    user === undefined ? first : FormReducer(first, getValueChangeAction('terms', user));
  const { fieldValueMap } = FormReducer(changed, getFieldsAction([fresh]));
  expect(fieldValueMap.get('terms')?.data ?? false).toBe(isTicked);

  // The same case runs again for a consent, whose ticks the form keeps apart from its fields. Both
  // ways have to give the same result.
  const consent = (value: CheckboxFieldValue): ConsentValue => ({
    consentType: 'CHECKBOX',
    checkboxField: { value },
  });
  const asked = FormReducer(getInitialFormState(), getConsentAction(consent(old)));
  const answered =
    user === undefined ? asked : FormReducer(asked, getConsentTickAction('terms', user));
  const { consentTicks } = FormReducer(answered, getConsentAction(consent(fresh)));
  // Without an entry the new record's default counts. A tick that goes while the default is true
  // therefore has to be held as `false`; dropping the entry would tick the box again.
  expect(consentTicks.get('terms') ?? fresh.defaultValue ?? false).toBe(isTicked);
});

test('a field of the app’s own keeps what its view has reported until its kind changes', () => {
  // The field is locked in both records, yet "1" stays, because fields of this type are handled
  // before the lock is looked at.
  const custom = (customFieldType: string): FormFieldValue => ({
    formFieldType: 'CUSTOM',
    disabled: true,
    customFieldData: { customFieldType },
  });
  expectFresh(custom('PINCODE'), custom('PINCODE'), '1').toEqual(['1', undefined]);
  expectFresh(custom('PINCODE'), custom('SEARCH_BOX'), '1').toEqual([undefined, undefined]);
});

test('a start value that its view has put right is still the server’s', () => {
  const amount = (value: string): FormFieldValue => ({
    formFieldType: 'CURRENCY',
    name: 'amount',
    value,
  });
  // The `false` marks the change as the view's, not the user's. So "1500" stays while the server
  // still sends "1,500", but gives way to "2,000".
  const shown = FormReducer(
    getInitialFormState([amount('1,500')]),
    getValueChangeAction('amount', '1500', false),
  );
  const dataAfter = (field: FormFieldValue) =>
    FormReducer(shown, getFieldsAction([field])).fieldValueMap.get('amount')?.data;
  expect(dataAfter(amount('1,500'))).toBe('1500');
  expect(dataAfter(amount('2,000'))).toBe('2,000');
});

test('a locked field keeps what its host has filled in, such as the number of a card', () => {
  const card: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'card', disabled: true };
  // The host's values go in again with the new record. They show that the number in a field locked
  // before and after is the host's; without them it would be reset to the record's start value,
  // which is empty here.
  const given = { card: '1234' };
  const filled = FormReducer(getInitialFormState([card]), getValueChangeAction('card', '1234'));
  const { fieldValueMap } = FormReducer(filled, getFieldsAction([{ ...card }], given));
  expect(fieldValueMap.get('card')?.data).toBe('1234');
});

test('an error goes when the new record no longer has its reason', () => {
  const field = (more?: TextBoxFieldValue): FormFieldValue => ({
    formFieldType: 'TEXT_BOX',
    name: 'note',
    ...more,
  });
  const refused = [
    getValueChangeAction('note', 'a'),
    getErrorAction('note', ['Digits only']),
    getServerErrorMapAction({ note: 'Refused' }),
  ].reduce(FormReducer, getInitialFormState([field({ validationRuleList: digits })]));
  // Each call starts from the same `refused` state, so the expectations don't depend on each
  // other.
  const errorsAfter = (fresh: FormFieldValue) => {
    const { clientErrorMap, serverErrorMap } = FormReducer(refused, getFieldsAction([fresh]));
    return [clientErrorMap.size, serverErrorMap.size];
  };
  // The text "a" still breaks the rule, so both errors stay. Without the rule only the server's
  // refusal is left, as the text it refers to hasn't changed. Locking the field removes both.
  expect(errorsAfter(field({ validationRuleList: digits }))).toEqual([1, 1]);
  expect(errorsAfter(field())).toEqual([0, 1]);
  expect(errorsAfter(field({ disabled: true }))).toEqual([0, 0]);
});
