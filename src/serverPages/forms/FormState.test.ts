import type { FormFieldValue, SubmitButtonData } from '@/network/wire/form';
import {
  FormReducer,
  getAutoSubmissionAction,
  getConsentTickAction,
  getErrorAction,
  getFieldError,
  getFieldsAction,
  getInitialFormState,
  getResetInteractionsAction,
  getResetStateAction,
  getServerErrorMapAction,
  getSubmissionAction,
  getValueChangeAction,
  needsButton,
  shouldAutoSubmit,
  submitGate,
  type FormAction,
  type FormState,
} from './FormState';

const name: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'name', mandatory: true };
const note: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'note', value: 'Rent' };
const terms: FormFieldValue = { formFieldType: 'CHECKBOX', name: 'terms', mandatory: true };
const bank = (...ids: string[]): FormFieldValue => ({
  formFieldType: 'DROPDOWN',
  name: 'bank',
  // Servers leave holes.
  options: [null as never, ...ids.map((id) => ({ id }))],
  selectedOption: { id: ids[0] },
});
const set = getValueChangeAction;
const autoSubmit: SubmitButtonData = { autoSubmit: true, button: { action: { type: 'SEND' } } };

const after = (fields: FormFieldValue[], steps: readonly FormAction[]): FormState =>
  steps.reduce(FormReducer, getInitialFormState(fields));
const values = ({ fieldValueMap }: FormState) =>
  Object.fromEntries([...fieldValueMap].map(([key, { data }]) => [key, data]));

/** How a form stands after some steps: what it holds, and whether it can be sent or sends itself. */
test.each<[string, FormFieldValue[], FormAction[], held: object, open: boolean, sends: boolean]>([
  ['a prefilled field', [note], [], { note: 'Rent' }, true, false],
  ['an empty form', [], [], {}, true, true],
  ['an empty mandatory field', [name], [], {}, false, false],
  ['a filled one', [name], [set('name', 'Meera')], { name: 'Meera' }, true, true],
  ['one emptied again', [name], [set('name', 'M'), set('name', '')], {}, false, false],
  [
    'an untouched field beside it',
    [name, note],
    [set('name', 'M')],
    { name: 'M', note: 'Rent' },
    true,
    false,
  ],
  [
    'all changed',
    [name, note],
    [set('name', 'M'), set('note', 'x')],
    { name: 'M', note: 'x' },
    true,
    true,
  ],
  ['a field that its view reports', [name], [set('name', 'M', false)], { name: 'M' }, true, false],
  ['a ticked box', [terms], [set('terms', true)], { terms: true }, true, true],
  [
    'one unticked again',
    [terms],
    [set('terms', true), set('terms', false)],
    { terms: false },
    false,
    false,
  ],
  [
    'a client error',
    [name],
    [set('name', 'M'), getErrorAction('name', ['No'])],
    { name: 'M' },
    false,
    false,
  ],
  ['an error without a text', [note], [getErrorAction('note', [])], { note: 'Rent' }, false, false],
  [
    'an error that ended',
    [note],
    [getErrorAction('note', ['No']), getErrorAction('note')],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a refusal',
    [note],
    [set('note', 'x'), getServerErrorMapAction({ note: 'No' })],
    { note: 'x' },
    false,
    false,
  ],
  [
    'a refusal of what has changed meanwhile',
    [note],
    [getSubmissionAction(), set('note', 'x'), getServerErrorMapAction({ note: 'No' })],
    { note: 'x' },
    true,
    false,
  ],
  [
    'a refusal answered',
    [note],
    [getServerErrorMapAction({ note: 'No' }), set('note', 'x')],
    { note: 'x' },
    true,
    true,
  ],
  [
    'a refusal of a locked field',
    [{ ...note, disabled: true }],
    [getServerErrorMapAction({ note: 'No' })],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a refusal of no field',
    [note],
    [getServerErrorMapAction({ other: 'No' })],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a refusal without a text',
    [note],
    [getServerErrorMapAction({ note: null as never })],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a form that was left',
    [name],
    [set('name', 'M'), getResetInteractionsAction()],
    { name: 'M' },
    true,
    false,
  ],
  [
    'a form that has sent itself',
    [name],
    [set('name', 'M'), getAutoSubmissionAction('STARTED')],
    { name: 'M' },
    true,
    false,
  ],
  ['a form cleared', [name, note], [getResetStateAction([name, note])], {}, false, false],
  [
    'a new record',
    [name, note],
    [set('name', 'M'), getFieldsAction([name, terms])],
    { name: 'M' },
    false,
    false,
  ],
  [
    'a record without a refused field',
    [name, note],
    [set('name', 'M'), getErrorAction('note', ['No']), getFieldsAction([name])],
    { name: 'M' },
    true,
    true,
  ],
  [
    'a new field with a value',
    [name],
    [set('name', 'M'), getFieldsAction([name, note])],
    { name: 'M', note: 'Rent' },
    true,
    false,
  ],
  ['a field left empty', [note], [set('note'), getFieldsAction([{ ...note }])], {}, true, true],
  [
    'a choice still offered',
    [bank('a', 'b')],
    [set('bank', 'b'), getFieldsAction([bank('c', 'b')])],
    { bank: 'b' },
    true,
    true,
  ],
  [
    'a choice that went',
    [bank('a', 'b')],
    [set('bank', 'b'), getFieldsAction([bank('c', 'd')])],
    { bank: 'c' },
    true,
    false,
  ],
])('%s', (_, fields, steps, held, isOpen, sendsItself) => {
  const state = after(fields, steps);
  const buttonState = submitGate(state, false);
  expect(values(state)).toEqual(held);
  expect(buttonState.isDisabled).toBe(!isOpen);
  expect(shouldAutoSubmit({ ...state, buttonState }, autoSubmit)).toBe(sendsItself);
});

test.each<[string, FormFieldValue[], FormAction[], isNeeded: boolean]>([
  ['is not complete', [name, note], [], false],
  ['waits for a field that was right from the start', [name, note], [set('name', 'M')], true],
  ['was left and is as before', [name], [set('name', 'M'), getResetInteractionsAction()], true],
  ['sends itself', [name], [set('name', 'M')], false],
  ['is being sent', [name], [set('name', 'M'), getAutoSubmissionAction('STARTED')], false],
  ['has sent itself', [name], [getAutoSubmissionAction('ENDED')], true],
])('whether the button is needed for a form that %s', (_, fields, steps, isNeeded) => {
  const state = after(fields, steps);
  const buttonState = submitGate(state, false);
  expect(needsButton({ ...state, buttonState }, autoSubmit)).toBe(isNeeded);
  expect(needsButton({ ...state, buttonState }, {})).toBe(state.autoSubmission === 'ENDED');
});

test('another form in the same place is agreed to and sends itself anew', () => {
  const state = after(
    [name],
    [
      set('name', 'M'),
      getConsentTickAction('terms', true),
      getAutoSubmissionAction('STARTED'),
      getFieldsAction([name], undefined, 'next'),
    ],
  );
  const sends = ({ fieldValueMap }: FormState) =>
    shouldAutoSubmit(
      { ...state, fieldValueMap, buttonState: submitGate(state, false) },
      autoSubmit,
    );
  expect(state.consentTicks.size).toBe(0);
  expect(sends(state)).toBe(false);
  expect(sends(FormReducer(state, set('name', 'Me')))).toBe(true);
});

test('the first state follows the record and what the host gives', () => {
  const button = { button: { value: { disabled: true } } };
  expect(getInitialFormState([note], button).buttonState.isDisabled).toBe(true);
  const { fieldValueMap } = getInitialFormState([name, note], undefined, { name: 'Meera' });
  expect([...fieldValueMap]).toEqual([
    ['name', { data: undefined, initialValue: 'Meera' }],
    ['note', { data: 'Rent', initialValue: '' }],
  ]);
});

test("a field's messages are its view's, then the server's; a step leaves other maps alone", () => {
  const refused = after([name, note], [getServerErrorMapAction({ name: 'Refused', note: 'Too' })]);
  const state = FormReducer(refused, getErrorAction('name', ['Too short']));
  expect(getFieldError(state, 'name')).toEqual(['Too short', 'Refused']);
  expect(state.fieldValueMap).toBe(refused.fieldValueMap);
  expect(state.serverErrorMap).toBe(refused.serverErrorMap);

  const changed = FormReducer(state, set('name', 'M'));
  expect(getFieldError(changed, 'name')).toEqual(['Too short']);
  expect(getFieldError(changed, 'note')).toEqual(['Too']);
  expect(changed.clientErrorMap).toBe(state.clientErrorMap);
});

test('a text that stays wrong leaves the state as it is', () => {
  const state = after([name], [getErrorAction('name', ['Too short'])]);
  expect(FormReducer(state, getErrorAction('name', ['Too short']))).toBe(state);
  expect(FormReducer(state, getErrorAction('name', []))).not.toBe(state);
});
