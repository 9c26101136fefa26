import {
  FormFieldType,
  type ConsentValue,
  type FormFieldValue,
  type SubmitButtonData,
} from '@/network/wire/form';
import { isSameData } from '@/platform/json';
import { refreshTicks } from './consent';
import { refreshFields } from './refreshFields';

/** The state of one form. A map that an action doesn't change stays the same object. */
export interface FormState {
  formId?: string;
  /** The fields as the server has described them last. */
  fields: readonly FormFieldValue[];
  /** The values by the names of their fields. An empty field has no entry. */
  fieldValueMap: ReadonlyMap<string, FieldValueEntry>;
  /** The names of all fields that the user or the host has changed, even if they are empty now. */
  changedNames: ReadonlySet<string>;
  /** The errors that the field views have found. An empty list is an error without a message. */
  clientErrorMap: ReadonlyMap<string, readonly string[]>;
  /** The server's errors for the last submission, by the names of the fields. */
  serverErrorMap: ReadonlyMap<string, string>;
  /** The values that were sent last. The user may go on typing before the server answers. */
  sentValueMap?: FormState['fieldValueMap'];
  buttonState: ButtonState;
  /** The consent that the form asks for at the moment. */
  consent?: ConsentValue;
  /** The consent's checkboxes that the user has ticked (true) or unticked (false), by name. */
  consentTicks: ReadonlyMap<string, boolean>;
  autoSubmission?: AutoSubmission;
  /** The server has sent new records of the fields since the user's last change. */
  isRefreshed?: boolean;
}

/** A form sends itself only once. After that, the user sends it with the button. */
type AutoSubmission = 'STARTED' | 'ENDED';

export interface FieldValueEntry {
  /** The value that the view has reported: a text, boolean, option id, list of ids or record. */
  data?: unknown;
  /** Whether the user has changed the value since the form was last refused or left. */
  interacted?: boolean;
  /** The value that the form's host wants the field to start with. */
  initialValue?: unknown;
}

interface ButtonState {
  isDisabled: boolean;
  isLoading: boolean;
}

/** The start values that the form's host gives, by the names of the fields. */
export type InitFormData = Readonly<Record<string, unknown>>;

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

/**
 * `interacted` tells whether the user has changed the value. It is false for the value that a view
 * reports when it is first shown.
 */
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

/** Clears all fields and errors. */
export const getResetStateAction = (fields: readonly FormFieldValue[]) => ({
  type: FormActionType.RESET as const,
  fields,
});

export const getResetInteractionsAction = () => ({
  type: FormActionType.RESET_INTERACTION as const,
});

/** Replaces the fields after the server has sent a new record of the form. */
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

/** Sets the consent when the submit area is first shown, and when the server has changed it. */
export const getConsentAction = (consent?: ConsentValue) => ({
  type: FormActionType.CONSENT as const,
  consent,
});

/** Remembers the current values as those that were sent. */
export const getSubmissionAction = () => ({ type: FormActionType.SUBMISSION as const });

export const getAutoSubmissionAction = (autoSubmission: AutoSubmission) => ({
  type: FormActionType.AUTO_SUBMISSION as const,
  autoSubmission,
});

/** The state of a form without fields. Views outside of a form get it, too. */
export const emptyFormState: FormState = {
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
  const state = withFields(emptyFormState, getFieldsAction(fields, initFormData));
  const { isDisabled } = submitButtonState(state, false);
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
        serverErrorMap: currentServerErrors(action.errorMap, state),
        fieldValueMap: withoutInteractions(state.fieldValueMap),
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
      return { ...state, fieldValueMap: withoutInteractions(state.fieldValueMap) };
    case FormActionType.FIELDS:
      return { ...withFields(state, action), isRefreshed: action.formId === state.formId };
    case FormActionType.CONSENT_TICK:
      return {
        ...state,
        consentTicks: new Map(state.consentTicks).set(action.name, action.isChecked),
        isRefreshed: false,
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
            consentTicks: refreshTicks(state.consent, consent, state.consentTicks),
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
    isRefreshed: state.isRefreshed && !interacted,
    // The server's error goes when the value changes, or when the user enters the same value again.
    // A view that is shown again also reports its value, but that doesn't remove the error.
    serverErrorMap:
      interacted || !isSameData(held?.data, value) ? without(serverErrorMap, id) : serverErrorMap,
  };
}

function withErrors(state: FormState, id: string, errors?: readonly string[]): FormState {
  const { clientErrorMap } = state;
  if (isSameData(clientErrorMap.get(id), errors)) {
    // Views report their errors after each letter. The same errors mustn't redraw the field.
    return state;
  }
  return {
    ...state,
    clientErrorMap: errors ? new Map(clientErrorMap).set(id, errors) : without(clientErrorMap, id),
  };
}

/**
 * The server's errors that still apply. A field that the server names without a message is fine. A
 * value that the user has changed since it was sent isn't the one that the server has refused.
 */
function currentServerErrors(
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

function withoutInteractions(values: FormState['fieldValueMap']): FormState['fieldValueMap'] {
  return new Map([...values].map(([name, entry]) => [name, { ...entry, interacted: false }]));
}

function without<Value>(map: ReadonlyMap<string, Value>, name: string): ReadonlyMap<string, Value> {
  return map.has(name) ? new Map([...map].filter(([key]) => key !== name)) : map;
}

type FieldsChange = ReturnType<typeof getFieldsAction>;

function withFields(state: FormState, { fields, initFormData, formId }: FieldsChange): FormState {
  const next = { ...state, formId, ...refreshFields(state, fields, initFormData) };
  return formId === state.formId
    ? next
    : {
        // The user's consent and the automatic submission belong to the previous form.
        ...next,
        fieldValueMap: withoutInteractions(next.fieldValueMap),
        consentTicks: emptyFormState.consentTicks,
        autoSubmission: undefined,
      };
}

/** The error messages of a field, the server's last. `undefined` if the field has no error. */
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
 * The state of the submit button. Only errors that the user can correct disable it, so errors of
 * disabled or unknown fields don't count.
 */
export function submitButtonState(state: FormState, isLoading: boolean): ButtonState {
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

/**
 * Whether the form sends itself now. The user has to have changed every value in it. If only a new
 * record has made the form complete, it waits for the user's next change.
 */
export function shouldAutoSubmit(
  state: FormState,
  submitButton: SubmitButtonData,
  isDisabled?: boolean,
): boolean {
  return (
    submitButton.autoSubmit === true &&
    canBeSent(state, submitButton, isDisabled) &&
    !state.autoSubmission &&
    !state.isRefreshed &&
    submitButton.button?.action !== undefined &&
    [...state.fieldValueMap.values()].every(({ interacted }) => interacted)
  );
}

/**
 * Whether a form that sends itself has to show its hidden button all the same. That is so when the
 * form has already sent itself, or when it is complete but holds values that the user hasn't
 * changed and may not want to change.
 */
export function mustShowButton(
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
 * `isDisabled` was computed when the button was last drawn. The form may have changed since then,
 * so its current state is checked, too.
 */
function canBeSent(
  { buttonState }: FormState,
  { button }: SubmitButtonData,
  isDisabled = false,
): boolean {
  return !isDisabled && !buttonState.isDisabled && !button?.value?.disabled;
}
