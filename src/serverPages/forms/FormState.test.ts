/*
 * Checks the state of a form as a chain of actions: a helper builds the first state from the
 * fields and reduces the actions into it in order. The results are then read through the functions
 * that decide whether the form can be sent, sends itself or needs a visible button. The later
 * tests look at what a replaced form forgets, where start values go, and which parts of the state
 * must remain the same objects.
 */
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
  mustShowButton,
  shouldAutoSubmit,
  submitButtonState,
  type FormAction,
  type FormState,
} from './FormState';

/**
 * Mandatory and without a start value, so a form with this field is closed until it is filled in.
 */
const name: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'name', mandatory: true };
/**
 * Optional and prefilled. It doesn't keep a form from being sent, but while it is unchanged it
 * keeps the form from sending itself.
 */
const note: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'note', value: 'Rent' };
const terms: FormFieldValue = { formFieldType: 'CHECKBOX', name: 'terms', mandatory: true };
/**
 * The first id is the preselected one: `bank('a', 'b')` offers both and starts with 'a'.
 */
const bank = (...ids: string[]): FormFieldValue => ({
  formFieldType: 'DROPDOWN',
  name: 'bank',
  // Servers may send null in place of an option.
  options: [null as never, ...ids.map((id) => ({ id }))],
  selectedOption: { id: ids[0] },
});
/**
 * Without a third argument the change counts as made by the user. `set('name', 'M', false)` is a
 * value that only the view reports, and `set('note')` empties the field.
 */
const set = getValueChangeAction;
const autoSubmit: SubmitButtonData = { autoSubmit: true, button: { action: { type: 'SEND' } } };

/**
 * The order of the steps matters. A server error that comes before a change of its field is
 * removed by the change, for example.
 */
const after = (fields: FormFieldValue[], steps: readonly FormAction[]): FormState =>
  steps.reduce(FormReducer, getInitialFormState(fields));
/**
 * Reads only the current data and leaves out the start values, which the map keeps beside them.
 */
const values = ({ fieldValueMap }: FormState) =>
  Object.fromEntries([...fieldValueMap].map(([key, { data }]) => [key, data]));

/** Each case checks what the form holds, whether it can be sent and whether it sends itself. */
test.each<[string, FormFieldValue[], FormAction[], held: object, open: boolean, sends: boolean]>([
  [
    'a prefilled form can be sent but does not send itself',
    [note],
    [],
    { note: 'Rent' },
    true,
    false,
  ],
  ['a form without fields can be sent', [], [], {}, true, true],
  ['a form with an empty mandatory field cannot be sent', [name], [], {}, false, false],
  [
    'a form sends itself when its only field is filled in',
    [name],
    [set('name', 'Meera')],
    { name: 'Meera' },
    true,
    true,
  ],
  [
    'a form whose mandatory field was cleared cannot be sent',
    [name],
    [set('name', 'M'), set('name', '')],
    {},
    false,
    false,
  ],
  [
    'a form with an unchanged field does not send itself',
    [name, note],
    [set('name', 'M')],
    { name: 'M', note: 'Rent' },
    true,
    false,
  ],
  [
    'a form sends itself when all fields are changed',
    [name, note],
    [set('name', 'M'), set('note', 'x')],
    { name: 'M', note: 'x' },
    true,
    true,
  ],
  [
    'a value that only the view has reported does not send the form',
    [name],
    [set('name', 'M', false)],
    { name: 'M' },
    true,
    false,
  ],
  [
    'a form sends itself when its mandatory box is ticked',
    [terms],
    [set('terms', true)],
    { terms: true },
    true,
    true,
  ],
  [
    'a form whose mandatory box is unticked cannot be sent',
    [terms],
    [set('terms', true), set('terms', false)],
    { terms: false },
    false,
    false,
  ],
  [
    'an error that a view has found blocks the form',
    [name],
    [set('name', 'M'), getErrorAction('name', ['No'])],
    { name: 'M' },
    false,
    false,
  ],
  [
    'an error without a message blocks the form',
    [note],
    [getErrorAction('note', [])],
    { note: 'Rent' },
    false,
    false,
  ],
  [
    'an error that has ended no longer blocks the form',
    [note],
    [getErrorAction('note', ['No']), getErrorAction('note')],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a server error blocks the form',
    [note],
    [set('note', 'x'), getServerErrorMapAction({ note: 'No' })],
    { note: 'x' },
    false,
    false,
  ],
  [
    'a server error for a value that has changed since is ignored',
    [note],
    [getSubmissionAction(), set('note', 'x'), getServerErrorMapAction({ note: 'No' })],
    { note: 'x' },
    true,
    false,
  ],
  [
    'changing the value removes its server error',
    [note],
    [getServerErrorMapAction({ note: 'No' }), set('note', 'x')],
    { note: 'x' },
    true,
    true,
  ],
  [
    'a server error of a disabled field does not block the form',
    [{ ...note, disabled: true }],
    [getServerErrorMapAction({ note: 'No' })],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a server error for an unknown field does not block the form',
    [note],
    [getServerErrorMapAction({ other: 'No' })],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a server error without a message does not block the form',
    [note],
    [getServerErrorMapAction({ note: null as never })],
    { note: 'Rent' },
    true,
    false,
  ],
  [
    'a form that the user has left does not send itself',
    [name],
    [set('name', 'M'), getResetInteractionsAction()],
    { name: 'M' },
    true,
    false,
  ],
  [
    'a form that has sent itself does not do so again',
    [name],
    [set('name', 'M'), getAutoSubmissionAction('STARTED')],
    { name: 'M' },
    true,
    false,
  ],
  [
    'a reset clears all fields',
    [name, note],
    [getResetStateAction([name, note])],
    {},
    false,
    false,
  ],
  [
    'a typed text stays when the server replaces the other fields',
    [name, note],
    [set('name', 'M'), getFieldsAction([name, terms])],
    { name: 'M' },
    false,
    false,
  ],
  [
    'the error of a field goes when the field goes',
    [name, note],
    [set('name', 'M'), getErrorAction('note', ['No']), getFieldsAction([name])],
    { name: 'M' },
    true,
    false,
  ],
  [
    'after a new record, a form sends itself when the user changes it again',
    [name, note],
    [set('name', 'M'), getFieldsAction([name]), set('name', 'Me')],
    { name: 'Me' },
    true,
    true,
  ],
  [
    'after a new record, a form sends itself when the user ticks its consent',
    [name],
    [set('name', 'M'), getFieldsAction([name]), getConsentTickAction('terms', true)],
    { name: 'M' },
    true,
    true,
  ],
  [
    'a new field holds its start value',
    [name],
    [set('name', 'M'), getFieldsAction([name, note])],
    { name: 'M', note: 'Rent' },
    true,
    false,
  ],
  [
    'a field that the user has emptied stays empty in a new record',
    [note],
    [set('note'), getFieldsAction([{ ...note }])],
    {},
    true,
    false,
  ],
  [
    'a choice that the new record still offers stays',
    [bank('a', 'b')],
    [set('bank', 'b'), getFieldsAction([bank('c', 'b')])],
    { bank: 'b' },
    true,
    false,
  ],
  [
    'a choice that is no longer offered gives way to the preselected one',
    [bank('a', 'b')],
    [set('bank', 'b'), getFieldsAction([bank('c', 'd')])],
    { bank: 'c' },
    true,
    false,
  ],
])('%s', (_, fields, steps, held, isOpen, sendsItself) => {
  const state = after(fields, steps);
  // The button state is worked out from the state after the last step. It replaces the one in the
  // state below, so that the decision to send rests on the current values and errors.
  const buttonState = submitButtonState(state, false);
  // `toEqual` treats a property that is undefined like a missing one, so a field without a value
  // needs no mention in `held`. A cleared text counts as no value, but an unticked box is held as
  // `false`.
  expect(values(state)).toEqual(held);
  expect(buttonState.isDisabled).toBe(!isOpen);
  // Being open isn't enough. With `name` set to 'M' and `note` still at 'Rent', the form can be
  // sent but waits. It sends itself once `note` is changed to 'x' as well. A new record from the
  // server makes it wait again for a change or a ticked consent.
  expect(shouldAutoSubmit({ ...state, buttonState }, autoSubmit)).toBe(sendsItself);
});

// The button is needed when a complete form won't send itself, as the user would otherwise have no
// way to send it. It is hidden while the automatic sending runs. Once that has ended it shows,
// even in the last case, where the mandatory name is empty.
test.each<[string, FormFieldValue[], FormAction[], isNeeded: boolean]>([
  ['stays hidden while the form is incomplete', [name, note], [], false],
  [
    'shows when the form waits for a prefilled field to change',
    [name, note],
    [set('name', 'M')],
    true,
  ],
  [
    'shows when the user comes back to a complete form',
    [name],
    [set('name', 'M'), getResetInteractionsAction()],
    true,
  ],
  ['stays hidden when the form is about to send itself', [name], [set('name', 'M')], false],
  [
    'stays hidden while the form sends itself',
    [name],
    [set('name', 'M'), getAutoSubmissionAction('STARTED')],
    false,
  ],
  ['shows after the form has sent itself', [name], [getAutoSubmissionAction('ENDED')], true],
])('the button of a form that sends itself %s', (_, fields, steps, isNeeded) => {
  const state = after(fields, steps);
  const buttonState = submitButtonState(state, false);
  expect(mustShowButton({ ...state, buttonState }, autoSubmit)).toBe(isNeeded);
  // Without the setting for automatic sending, only an ended one asks for the button. The case
  // with the unchanged prefilled field therefore gives true above and false here.
  expect(mustShowButton({ ...state, buttonState }, {})).toBe(state.autoSubmission === 'ENDED');
});

test('a form that replaces another one asks for its own consent and can send itself again', () => {
  // The form is filled in, consented to and already sending itself when the other form arrives.
  // The third argument of `getFieldsAction` is what sets this apart from the table above, where a
  // new record belongs to the same form.
  const state = after(
    [name],
    [
      set('name', 'M'),
      getConsentTickAction('terms', true),
      getAutoSubmissionAction('STARTED'),
      getFieldsAction([name], undefined, 'next'),
    ],
  );
  // Takes only the values from its argument. The rest, including the button state, comes from the
  // replaced form, so a different answer can only be due to the changed values.
  const sends = ({ fieldValueMap }: FormState) =>
    shouldAutoSubmit(
      { ...state, fieldValueMap, buttonState: submitButtonState(state, false) },
      autoSubmit,
    );
  expect(state.consentTicks.size).toBe(0);
  // The new form must not send itself with what was typed into the old one. It waits for a change
  // by the user, and the earlier 'STARTED' no longer holds it back after that.
  expect(sends(state)).toBe(false);
  expect(sends(FormReducer(state, set('name', 'Me')))).toBe(true);
});

test('the first state comes from the server’s record and the host’s start values', () => {
  const button = { button: { value: { disabled: true } } };
  // The same field without this button gives a form that can be sent, so here it is the server's
  // record that disables the button.
  expect(getInitialFormState([note], button).buttonState.isDisabled).toBe(true);
  const { fieldValueMap } = getInitialFormState([name, note], undefined, { name: 'Meera' });
  // A start value from the host goes to `initialValue` and leaves `data` undefined, while the
  // value in the server's field becomes `data` at once. The entries follow the order of the
  // fields.
  expect([...fieldValueMap]).toEqual([
    ['name', { data: undefined, initialValue: 'Meera' }],
    ['note', { data: 'Rent', initialValue: '' }],
  ]);
});

test('a field shows its own error before that of the server, and an action keeps unchanged maps', () => {
  const refused = after([name, note], [getServerErrorMapAction({ name: 'Refused', note: 'Too' })]);
  const state = FormReducer(refused, getErrorAction('name', ['Too short']));
  expect(getFieldError(state, 'name')).toEqual(['Too short', 'Refused']);
  // `toBe` compares the objects themselves. A new error from a view may replace only the map of
  // those errors, so code that compares the other maps by reference sees no change.
  expect(state.fieldValueMap).toBe(refused.fieldValueMap);
  expect(state.serverErrorMap).toBe(refused.serverErrorMap);

  const changed = FormReducer(state, set('name', 'M'));
  // A change removes the server's error for that field alone, since it was about the old value.
  // The view's own error stays until the view reports that it has ended.
  expect(getFieldError(changed, 'name')).toEqual(['Too short']);
  expect(getFieldError(changed, 'note')).toEqual(['Too']);
  expect(changed.clientErrorMap).toBe(state.clientErrorMap);
});

test('reporting the same error again leaves the state as it is', () => {
  const state = after([name], [getErrorAction('name', ['Too short'])]);
  // The two arrays are different objects with the same content, so the messages themselves have to
  // be compared. React can skip a redraw when a reducer returns the same state.
  expect(FormReducer(state, getErrorAction('name', ['Too short']))).toBe(state);
  // An empty list is still an error, one without a message, and so differs from the list before.
  // Only a call without a list ends the error.
  expect(FormReducer(state, getErrorAction('name', []))).not.toBe(state);
});
