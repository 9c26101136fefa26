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
  noForm,
  type FieldValueEntry,
  type FormAction,
  type FormState,
  type InitFormData,
} from './FormState';

/** The state of one form. Its views follow their own parts of it, so one letter redraws one field. */
export interface FormStore {
  getState: () => FormState;
  dispatch: (action: FormAction) => void;
  /** Calls back after every change, until the returned function is called. */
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
  /** Hears each tap on an option, also on the one that is chosen already. */
  onPick?: (name: string, id: string) => void;
}

const outside: FormContextValue = {
  store: { ...createFormStore(noForm), dispatch: () => undefined },
  initFormData: {},
  totalFields: [],
};

export const FormsContext = createContext(outside);

/** For a view that keeps something in its form: where it stands by itself, it has a store too. */
export function WithForm({ children }: PropsWithChildren) {
  const form = useContext(FormsContext);
  const [ownForm] = useState(() => ({
    ...outside,
    store: createFormStore(getInitialFormState()),
  }));
  return <FormsContext value={form === outside ? ownForm : form}>{children}</FormsContext>;
}

/** Follows one part of the form's state. `select` gives parts of it, never a new object. */
export function useFormPart<Part>(select: (state: FormState) => Part): Part {
  return useStorePart(useContext(FormsContext).store, select);
}

export function useStorePart<Part>(store: FormStore, select: (state: FormState) => Part): Part {
  const read = () => select(store.getState());
  return useSyncExternalStore(store.subscribe, read, read);
}

/** The whole form: for views that show all of it, and for handlers. */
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

/**
 * What a view shows: the form's value for its field or, where the form has no such field, the
 * view's own.
 */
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
