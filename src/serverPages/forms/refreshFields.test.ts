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

type Case<Field> = [
  string,
  old: Field,
  fresh: Field,
  then: { user?: unknown; held?: unknown; error?: string },
];

/** Expects a field's value and error after its record has changed from `old` to `fresh`. */
function expectFresh(old: FormFieldValue, fresh: FormFieldValue, user?: unknown) {
  const first = getInitialFormState([{ ...old, name: 'field' }]);
  const changed =
    user === undefined ? first : FormReducer(first, getValueChangeAction('field', user));
  const { fieldValueMap, clientErrorMap } = FormReducer(
    changed,
    getFieldsAction([{ ...fresh, name: 'field' }]),
  );
  return expect([fieldValueMap.get('field')?.data, clientErrorMap.get('field')?.[0]]);
}

const digits = [{ ruleType: 'REGEX', regex: '^\\d+$', errorMessage: 'Digits only' } as const];

test.each<Case<TextBoxFieldValue>>([
  [
    'an unchanged text is replaced by the new start value',
    { value: '500' },
    { value: '1200' },
    { held: '1200' },
  ],
  ['an unchanged text goes when the new record has no start value', { value: '500' }, {}, {}],
  ['an empty box takes the first start value', {}, { value: 'Rent' }, { held: 'Rent' }],
  ['a typed text stays', { value: 'Rent' }, { value: 'Food' }, { user: 'Gift', held: 'Gift' }],
  [
    'a box that the user has emptied stays empty',
    { value: 'Rent' },
    { value: 'Food' },
    { user: '' },
  ],
  [
    'a disabled box takes the new start value',
    {},
    { value: '1200', disabled: true },
    { user: '7', held: '1200' },
  ],
  [
    'a new rule applies to the typed text',
    {},
    { validationRuleList: digits },
    { user: 'a', held: 'a', error: 'Digits only' },
  ],
  [
    'a new pattern applies to the typed text',
    {},
    { validationRegex: '^\\d+$' },
    { user: 'a', held: 'a', error: 'Invalid text' },
  ],
  [
    'a new maximum length applies to the typed text',
    {},
    { label: 'Note', maxCharacters: 3 },
    { user: 'Rent', held: 'Rent', error: 'Note cannot be longer than 3 characters' },
  ],
  [
    'a new mask length applies to the typed number',
    { inputType: 'MASKED_NUMBER' },
    { inputType: 'MASKED_NUMBER', label: 'Card', maskLength: 12 },
    { user: '12345', held: '12345', error: 'Card cannot be longer than 4 characters' },
  ],
])('text: %s', (_, old, fresh, { user, held, error }) => {
  const box = { formFieldType: 'TEXT_BOX' } as const;
  expectFresh({ ...old, ...box }, { ...fresh, ...box }, user).toEqual([held, error]);
});

const aboveLimit = { held: '3000', error: 'Amount cannot be more than 1000' };

test.each<Case<TextBoxFieldValue>>([
  ['is refused if it was typed', {}, { maxAmount: 1000 }, { user: '3000', ...aboveLimit }],
  [
    'is refused if it is the start value',
    { value: '3000' },
    { value: '3000', maxAmount: 1000 },
    aboveLimit,
  ],
  [
    'is accepted in a disabled field',
    {},
    { value: '3000', maxAmount: 1000, disabled: true },
    { held: '3000' },
  ],
])('an amount above a new limit %s', (_, old, fresh, { user, held, error }) => {
  const amount = { formFieldType: 'CURRENCY', inputType: 'CURRENCY', label: 'Amount' } as const;
  expectFresh({ ...old, ...amount }, { ...fresh, ...amount }, user).toEqual([held, error]);
});

const a = { id: 'a' };
const b = { id: 'b' };
const c = { id: 'c' };
const options = [a, b, c];
const withoutB = [a, { ...b, disabled: true }, c];

test.each<Case<DropdownFieldValue>>([
  [
    'an unchanged choice follows the preselected option',
    { selectedOption: a },
    { selectedOption: b },
    { held: 'b' },
  ],
  ['a chosen option stays', { selectedOption: a }, { selectedOption: c }, { user: 'b', held: 'b' }],
  [
    'an option that is gone gives way to the preselected one',
    {},
    { options: [a, c], selectedOption: c },
    { user: 'b', held: 'c' },
  ],
  ['an option that is now disabled is no longer chosen', {}, { options: withoutB }, { user: 'b' }],
  [
    'a disabled field takes the preselected option',
    {},
    { disabled: true, selectedOption: a },
    { user: 'b', held: 'a' },
  ],
  [
    'a preselected option need not be in the list',
    {},
    { selectedOption: { id: 'x' } },
    { held: 'x' },
  ],
])('choice: %s', (_, old, fresh, { user, held }) => {
  const field = { formFieldType: 'DROPDOWN', options } as const;
  expectFresh({ ...field, ...old }, { ...field, ...fresh }, user).toEqual([held, undefined]);
});

test('a field with several choices keeps those that are still offered', () => {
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

test.each<Case<DateFieldValue>>([
  ['an unchanged date is replaced by the new default date', first, second, { held: '02/05/2024' }],
  ['a typed date stays', first, second, typed],
  [
    'a new limit applies to the typed date',
    {},
    { maxValue: '01/01/2024', maxValueError: 'Too late' },
    { ...typed, error: 'Too late' },
  ],
  [
    'a disabled field takes the new default date',
    {},
    { ...second, disabled: true },
    { ...typed, held: '02/05/2024' },
  ],
])('date: %s', (_, old, fresh, { user, held, error }) => {
  const date = { formFieldType: 'DATE', dateFormatter: 'DD_MM_YYYY' } as const;
  expectFresh({ ...old, ...date }, { ...fresh, ...date }, user).toEqual([held, error]);
});

test('each date of a range is replaced only if the user has not changed it', () => {
  const range = (from: string, to: string, more?: DateFieldValue): FormFieldValue =>
    ({
      formFieldType: 'DATE_RANGE',
      startDate: { name: 'from', defaultValue: from },
      endDate: { name: 'to', defaultValue: to, ...more },
    }) as DateRangeFieldValue;
  const old = range('01/24', '02/24');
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

test.each<[string, CheckboxFieldValue, CheckboxFieldValue, boolean | undefined, boolean]>([
  ['stays if the text beside it stays', box('A'), box('A'), true, true],
  ['goes if the text beside it changes', box('A'), box('B'), true, false],
  [
    'goes if another text is added beside it',
    box('A'),
    box('A', { multipleActionText: [{ value: { text: 'B' } }] }),
    true,
    false,
  ],
  [
    'goes with a changed text even if the server had set it',
    box('A', { defaultValue: true }),
    box('B', { defaultValue: true }),
    undefined,
    false,
  ],
  [
    'appears if the new record sets it',
    box('A'),
    box('A', { defaultValue: true }),
    undefined,
    true,
  ],
  [
    'does not come back after the user has removed it',
    box('A', { defaultValue: true }),
    box('B', { defaultValue: true }),
    false,
    false,
  ],
  [
    'is set by the server in a disabled box',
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

  const consent = (value: CheckboxFieldValue): ConsentValue => ({
    consentType: 'CHECKBOX',
    checkboxField: { value },
  });
  const asked = FormReducer(getInitialFormState(), getConsentAction(consent(old)));
  const answered =
    user === undefined ? asked : FormReducer(asked, getConsentTickAction('terms', user));
  const { consentTicks } = FormReducer(answered, getConsentAction(consent(fresh)));
  expect(consentTicks.get('terms') ?? fresh.defaultValue ?? false).toBe(isTicked);
});

test('a custom field keeps the value that its view has reported until its type changes', () => {
  const custom = (customFieldType: string): FormFieldValue => ({
    formFieldType: 'CUSTOM',
    disabled: true,
    customFieldData: { customFieldType },
  });
  expectFresh(custom('PINCODE'), custom('PINCODE'), '1').toEqual(['1', undefined]);
  expectFresh(custom('PINCODE'), custom('SEARCH_BOX'), '1').toEqual([undefined, undefined]);
});

test('a start value that the view has reformatted still counts as unchanged', () => {
  const amount = (value: string): FormFieldValue => ({
    formFieldType: 'CURRENCY',
    name: 'amount',
    value,
  });
  const shown = FormReducer(
    getInitialFormState([amount('1,500')]),
    getValueChangeAction('amount', '1500', false),
  );
  const dataAfter = (field: FormFieldValue) =>
    FormReducer(shown, getFieldsAction([field])).fieldValueMap.get('amount')?.data;
  expect(dataAfter(amount('1,500'))).toBe('1500');
  expect(dataAfter(amount('2,000'))).toBe('2,000');
});

test('a disabled field keeps the value that the host has filled in, such as a card number', () => {
  const card: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'card', disabled: true };
  const given = { card: '1234' };
  const filled = FormReducer(getInitialFormState([card]), getValueChangeAction('card', '1234'));
  const { fieldValueMap } = FormReducer(filled, getFieldsAction([{ ...card }], given));
  expect(fieldValueMap.get('card')?.data).toBe('1234');
});

test('an error goes when the new record no longer has the rule behind it', () => {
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
  const errorsAfter = (fresh: FormFieldValue) => {
    const { clientErrorMap, serverErrorMap } = FormReducer(refused, getFieldsAction([fresh]));
    return [clientErrorMap.size, serverErrorMap.size];
  };
  expect(errorsAfter(field({ validationRuleList: digits }))).toEqual([1, 1]);
  expect(errorsAfter(field())).toEqual([0, 1]);
  expect(errorsAfter(field({ disabled: true }))).toEqual([0, 0]);
});
