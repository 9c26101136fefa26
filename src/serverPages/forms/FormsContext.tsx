import {
  createContext,
  useContext,
  useMemo,
  useState,
  useSyncExternalStore,
  type PropsWithChildren,
} from 'react';
import {
  FormReducer,
  getFieldError,
  getInitialFormState,
  joinErrors,
  emptyFormState,
  type FieldValueEntry,
  type FormAction,
  type FormState,
  type InitFormData,
} from './FormState';

/**
 * The state of one form. Views subscribe to their own part of it, so a letter redraws one field.
 */
export interface FormStore {
  getState: () => FormState;
  dispatch: (action: FormAction) => void;
  /** Calls `listener` after every change. The returned function unsubscribes it. */
  subscribe: (listener: () => void) => () => void;
}

export function createFormStore(firstState: FormState): FormStore {
  const listeners = new Set<() => void>();
  let state = firstState;
  return {
    getState: () => state,
    dispatch(action) {
      const next = FormReducer(state, action);
      if (next !== state) {
        state = next;
        listeners.forEach((listener) => listener());
      }
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}

export interface FormContextValue {
  store: FormStore;
  initFormData: InitFormData;
  /** The names of the form's fields, in order. */
  totalFields: readonly string[];
  /** Called for each tap on an option, even if the option is already chosen. */
  onPick?: (name: string, id: string) => void;
}

const noFormContext: FormContextValue = {
  store: { ...createFormStore(emptyFormState), dispatch: () => undefined },
  initFormData: {},
  totalFields: [],
};

export const FormsContext = createContext(noFormContext);

/** Gives its children a form store of their own if they aren't inside a form. */
export function WithFormStore({ children }: PropsWithChildren) {
  const form = useContext(FormsContext);
  const [ownForm] = useState(() => ({
    ...noFormContext,
    store: createFormStore(getInitialFormState()),
  }));
  return <FormsContext value={form === noFormContext ? ownForm : form}>{children}</FormsContext>;
}

/**
 * Returns one part of the form's state and redraws the view when that part changes. `select` must
 * not create a new object, because the view would be redrawn without end.
 */
export function useFormPart<Part>(select: (state: FormState) => Part): Part {
  return useStorePart(useContext(FormsContext).store, select);
}

export function useStorePart<Part>(store: FormStore, select: (state: FormState) => Part): Part {
  const read = () => select(store.getState());
  return useSyncExternalStore(store.subscribe, read, read);
}

/** The whole state of the form. The view is redrawn after every change of the form. */
export function useFormState() {
  const { store, totalFields } = useContext(FormsContext);
  const state = useFormPart((current) => current);
  return useMemo(
    () => ({
      state,
      totalFields,
      getFieldValue: (name: string): FieldValueEntry | undefined => state.fieldValueMap.get(name),
      getFieldError: (name: string) => getFieldError(state, name),
      dispatch: store.dispatch,
    }),
    [state, totalFields, store],
  );
}

export type FormStateHandle = ReturnType<typeof useFormState>;

export function useFormInitData(): InitFormData {
  return useContext(FormsContext).initFormData;
}

/** The value that a field's view shows: the form's, or `ownData` if the form has no such field. */
export function useFieldData(name: string | undefined, ownData?: unknown): unknown {
  const { totalFields } = useContext(FormsContext);
  const held = useFormPart(({ fieldValueMap }) => fieldValueMap.get(name ?? '')?.data);
  return name !== undefined && totalFields.includes(name) ? held : ownData;
}

export function useFieldErrors(name = ''): readonly string[] | undefined {
  const found = useFormPart(({ clientErrorMap }) => clientErrorMap.get(name));
  const refusal = useFormPart(({ serverErrorMap }) => serverErrorMap.get(name));
  return useMemo(() => joinErrors(found, refusal), [found, refusal]);
}

/** Runs once, while the view is first built. */
export function useConstructor(construct: () => void): void {
  useState(construct);
}
