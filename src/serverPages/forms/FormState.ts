import {
  FormFieldType,
  type ConsentValue,
  type FormFieldValue,
  type SubmitButtonData,
} from '@/network/wire/form';
import { isSameData } from '@/platform/json';
import { freshTicks } from './consent';
import { freshContents } from './freshFields';

/** All that one form holds. A map that a step doesn't touch stays the same object. */
export interface FormState {
  formId?: string;
  /** As the server describes them by now. */
  fields: readonly FormFieldValue[];
  /** A name without an entry is an empty field. */
  fieldValueMap: ReadonlyMap<string, FieldValueEntry>;
  /** The fields that the user or the host has changed, also those that are empty since. */
  changedNames: ReadonlySet<string>;
  /** What the field views found wrong. An empty list is an error without a text. */
  clientErrorMap: ReadonlyMap<string, readonly string[]>;
  /** What the server refused when the form was last sent. */
  serverErrorMap: ReadonlyMap<string, string>;
  /** The values that the server speaks of: people may type on while it thinks. */
  sentValueMap?: FormState['fieldValueMap'];
  buttonState: ButtonState;
  /** What the user is asked to agree to by now. */
  consent?: ConsentValue;
  /** The consent's boxes that the user has ticked or unticked, by name. */
  consentTicks: ReadonlyMap<string, boolean>;
  autoSubmission?: AutoSubmission;
}

/** A form sends itself once. When that has ended, sending is left to its button. */
type AutoSubmission = 'STARTED' | 'ENDED';

export interface FieldValueEntry {
  /** As the field's view reports it: a text, a flag, an option's id, a list of ids, a record. */
  data?: unknown;
  /** The user has changed it since the form was last sent or left. */
  interacted?: boolean;
  /** What the form's host wants the field to start from. */
  initialValue?: unknown;
}

interface ButtonState {
  isDisabled: boolean;
  isLoading: boolean;
}

/** Start values of the host's, by the name of the field. */
export type InitFormData = Readonly<Record<string, unknown>>;

/** Numbered, and named back by number. */
export enum FormActionType {
  VALUE_CHANGE,
  ERROR,
  BUTTON_STATE,
  SET_SERVER_ERROR_MAP,
  RESET,
  RESET_INTERACTION,
  FIELDS,
  CONSENT_TICK,
  SUBMISSION,
  AUTO_SUBMISSION,
  CONSENT,
}

export type FormAction =
  | ReturnType<typeof getValueChangeAction>
  | ReturnType<typeof getErrorAction>
  | ReturnType<typeof getButtonStateAction>
  | ReturnType<typeof getServerErrorMapAction>
  | ReturnType<typeof getResetStateAction>
  | ReturnType<typeof getResetInteractionsAction>
  | ReturnType<typeof getFieldsAction>
  | ReturnType<typeof getConsentTickAction>
  | ReturnType<typeof getSubmissionAction>
  | ReturnType<typeof getAutoSubmissionAction>
  | ReturnType<typeof getConsentAction>;

/** What a view reports when it is first shown is no change of the user's: `interacted` is false. */
export const getValueChangeAction = (id: string, value?: unknown, interacted = true) => ({
  type: FormActionType.VALUE_CHANGE as const,
  id,
  value,
  interacted,
});

export const getErrorAction = (id: string, errors?: readonly string[]) => ({
  type: FormActionType.ERROR as const,
  id,
  errors,
});

export const getButtonStateAction = (isDisabled: boolean, isLoading: boolean) => ({
  type: FormActionType.BUTTON_STATE as const,
  isDisabled,
  isLoading,
});

export const getServerErrorMapAction = (errorMap: Readonly<Record<string, string>>) => ({
  type: FormActionType.SET_SERVER_ERROR_MAP as const,
  errorMap,
});

/** Empties the form. */
export const getResetStateAction = (fields: readonly FormFieldValue[]) => ({
  type: FormActionType.RESET as const,
  fields,
});

export const getResetInteractionsAction = () => ({
  type: FormActionType.RESET_INTERACTION as const,
});

/** The server describes the form anew. */
export const getFieldsAction = (
  fields: readonly FormFieldValue[],
  initFormData?: InitFormData,
  formId?: string,
) => ({ type: FormActionType.FIELDS as const, fields, initFormData, formId });

export const getConsentTickAction = (name: string, isChecked: boolean) => ({
  type: FormActionType.CONSENT_TICK as const,
  name,
  isChecked,
});

/** The server describes the consent, for the first time or anew. */
export const getConsentAction = (consent?: ConsentValue) => ({
  type: FormActionType.CONSENT as const,
  consent,
});

/** The form is sent as it stands. */
export const getSubmissionAction = () => ({ type: FormActionType.SUBMISSION as const });

export const getAutoSubmissionAction = (autoSubmission: AutoSubmission) => ({
  type: FormActionType.AUTO_SUBMISSION as const,
  autoSubmission,
});

/** What views outside of any form see. */
export const noForm: FormState = {
  fields: [],
  fieldValueMap: new Map(),
  changedNames: new Set(),
  clientErrorMap: new Map(),
  serverErrorMap: new Map(),
  buttonState: { isDisabled: true, isLoading: false },
  consentTicks: new Map(),
};

export function getInitialFormState(
  fields: readonly FormFieldValue[] = [],
  submitButton?: SubmitButtonData,
  initFormData?: InitFormData,
): FormState {
  const state = withFields(noForm, getFieldsAction(fields, initFormData));
  const { isDisabled } = submitGate(state, false);
  return {
    ...state,
    buttonState: {
      isDisabled: isDisabled || submitButton?.button?.value?.disabled === true,
      isLoading: false,
    },
  };
}

export function FormReducer(state: FormState, action: FormAction): FormState {
  switch (action.type) {
    case FormActionType.VALUE_CHANGE:
      return withValue(state, action);
    case FormActionType.ERROR:
      return withErrors(state, action.id, action.errors);
    case FormActionType.BUTTON_STATE: {
      const { isDisabled, isLoading } = action;
      const buttonState = { isDisabled, isLoading };
      return isSameData(state.buttonState, buttonState) ? state : { ...state, buttonState };
    }
    case FormActionType.SET_SERVER_ERROR_MAP:
      return {
        ...state,
        serverErrorMap: refusals(action.errorMap, state),
        fieldValueMap: untouched(state.fieldValueMap),
      };
    case FormActionType.RESET:
      return {
        ...state,
        fieldValueMap: new Map(),
        clientErrorMap: new Map(),
        serverErrorMap: new Map(),
        buttonState: {
          isDisabled: action.fields.some(({ mandatory }) => mandatory),
          isLoading: false,
        },
      };
    case FormActionType.RESET_INTERACTION:
      return { ...state, fieldValueMap: untouched(state.fieldValueMap) };
    case FormActionType.FIELDS:
      return withFields(state, action);
    case FormActionType.CONSENT_TICK:
      return {
        ...state,
        consentTicks: new Map(state.consentTicks).set(action.name, action.isChecked),
      };
    case FormActionType.SUBMISSION:
      return { ...state, sentValueMap: state.fieldValueMap };
    case FormActionType.AUTO_SUBMISSION:
      return { ...state, autoSubmission: action.autoSubmission };
    case FormActionType.CONSENT: {
      const { consent } = action;
      return consent === state.consent
        ? state
        : {
            ...state,
            consent,
            consentTicks: freshTicks(state.consent, consent, state.consentTicks),
          };
    }
    default:
      return state;
  }
}

type ValueChange = ReturnType<typeof getValueChangeAction>;

function withValue(state: FormState, { id, value, interacted }: ValueChange): FormState {
  const { fieldValueMap, changedNames, serverErrorMap } = state;
  const isEmpty = value === undefined || value === '' || (Array.isArray(value) && !value.length);
  const held = fieldValueMap.get(id);
  if (!interacted && (held ? held.data === value : isEmpty)) {
    return state;
  }
  return {
    ...state,
    fieldValueMap: isEmpty
      ? without(fieldValueMap, id)
      : new Map(fieldValueMap).set(id, { data: value, interacted }),
    changedNames:
      interacted && !changedNames.has(id) ? new Set([...changedNames, id]) : changedNames,
    // The server's refusal ends with a new value, or when the user enters the same one again. A view
    // that is shown again reports the same value, too, but that is no answer to the refusal.
    serverErrorMap:
      interacted || !isSameData(held?.data, value) ? without(serverErrorMap, id) : serverErrorMap,
  };
}

function withErrors(state: FormState, id: string, errors?: readonly string[]): FormState {
  const { clientErrorMap } = state;
  if (isSameData(clientErrorMap.get(id), errors)) {
    // Views report after each letter: a text that stays wrong doesn't redraw its messages.
    return state;
  }
  return {
    ...state,
    clientErrorMap: errors ? new Map(clientErrorMap).set(id, errors) : without(clientErrorMap, id),
  };
}

/**
 * Servers name fields without a message too: nothing is wrong with those. A value that has changed
 * since it was sent isn't the one that was refused.
 */
function refusals(
  errorMap: Readonly<Record<string, unknown>>,
  { fieldValueMap, sentValueMap = fieldValueMap }: FormState,
): FormState['serverErrorMap'] {
  const isAsSent = (name: string) =>
    isSameData(fieldValueMap.get(name)?.data, sentValueMap.get(name)?.data);
  const texts = Object.entries(errorMap).filter(
    (entry): entry is [string, string] => typeof entry[1] === 'string' && isAsSent(entry[0]),
  );
  return new Map(texts);
}

function untouched(values: FormState['fieldValueMap']): FormState['fieldValueMap'] {
  return new Map([...values].map(([name, entry]) => [name, { ...entry, interacted: false }]));
}

function without<Value>(map: ReadonlyMap<string, Value>, name: string): ReadonlyMap<string, Value> {
  return map.has(name) ? new Map([...map].filter(([key]) => key !== name)) : map;
}

type FieldsChange = ReturnType<typeof getFieldsAction>;

function withFields(state: FormState, { fields, initFormData, formId }: FieldsChange): FormState {
  const next = { ...state, formId, ...freshContents(state, fields, initFormData) };
  return formId === state.formId
    ? next
    : {
        // What the user agreed to and sent was another form.
        ...next,
        fieldValueMap: untouched(next.fieldValueMap),
        consentTicks: noForm.consentTicks,
        autoSubmission: undefined,
      };
}

/** The texts of a field's errors, the server's last; none where it has no error. */
export function getFieldError(state: FormState, name: string): readonly string[] | undefined {
  return joinErrors(state.clientErrorMap.get(name), state.serverErrorMap.get(name));
}

export function joinErrors(
  found: readonly string[] | undefined,
  refusal: string | undefined,
): readonly string[] | undefined {
  return refusal === undefined ? found : [...(found ?? []), refusal];
}

/**
 * Whether the form may be sent. Only errors that the user can mend stand in the way: those of the
 * form's own fields, unless they are locked.
 */
export function submitGate(state: FormState, isLoading: boolean): ButtonState {
  const isBlocked = state.fields.some(
    (field) =>
      (field.mandatory && isMissing(field, state)) ||
      (!field.disabled && getFieldError(state, field.name ?? '')),
  );
  return { isDisabled: isLoading || isBlocked, isLoading };
}

function isMissing({ name = '', formFieldType }: FormFieldValue, state: FormState): boolean {
  const entry = state.fieldValueMap.get(name);
  return !entry || (formFieldType === FormFieldType.CHECKBOX && entry.data === false);
}

/** Whether the form sends itself now: the user has changed all that it holds. */
export function shouldAutoSubmit(
  state: FormState,
  submitButton: SubmitButtonData,
  isDisabled?: boolean,
): boolean {
  return (
    submitButton.autoSubmit === true &&
    canBeSent(state, submitButton, isDisabled) &&
    !state.autoSubmission &&
    submitButton.button?.action !== undefined &&
    [...state.fieldValueMap.values()].every(({ interacted }) => interacted)
  );
}

/**
 * Whether a form that is meant to send itself has to show its button: it has sent itself already, or
 * it could be sent but waits for the user to change fields that may be right as they are.
 */
export function needsButton(
  state: FormState,
  submitButton: SubmitButtonData,
  isDisabled?: boolean,
): boolean {
  if (state.autoSubmission) {
    return state.autoSubmission === 'ENDED';
  }
  return (
    submitButton.autoSubmit === true &&
    canBeSent(state, submitButton, isDisabled) &&
    !shouldAutoSubmit(state, submitButton, isDisabled)
  );
}

/**
 * `isDisabled` was computed when the button was last drawn. The form may have changed since, so its
 * present state is checked too.
 */
function canBeSent(
  { buttonState }: FormState,
  { button }: SubmitButtonData,
  isDisabled = false,
): boolean {
  return !isDisabled && !buttonState.isDisabled && !button?.value?.disabled;
}
