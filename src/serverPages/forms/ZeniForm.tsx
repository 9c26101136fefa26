import { useIsFocused } from '@react-navigation/native';
import {
  createElement,
  memo,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
  type ReactNode,
} from 'react';
import { StyleSheet, View } from 'react-native';
import type { ContentControl } from '@/designsystem/layout/contentSlot';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import {
  FormFieldType,
  type ConsentCheckboxState,
  type FormFieldValue,
  type SubmitButtonData,
} from '@/network/wire/form';
import type { ServerViewStyle } from '@/network/wire/style';
import { listOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { WhenLoaded } from '@/platform/ui/lazyView';
import { CardFactoryProvider, type CardFactory } from './cardFactory';
import { WithErrorText } from './ErrorText';
import { textErrors } from './fieldErrors';
import { FieldMapper, isTextBox, type BaseCustomFieldsFactory } from './FieldMapper';
import {
  createFormStore,
  FormsContext,
  useFieldErrors,
  useFormPart,
  useFormState,
  useStorePart,
  type FormContextValue,
  type FormStateHandle,
  type FormStore,
} from './FormsContext';
import {
  getButtonStateAction,
  getErrorAction,
  getFieldsAction,
  getInitialFormState,
  getResetInteractionsAction,
  getServerErrorMapAction,
  getSubmissionAction,
  getValueChangeAction,
  submitButtonState,
  type FormState,
  type InitFormData,
} from './FormState';
import { SubmitButton, type SubmitButtonProps } from './SubmitButton';

type ValueChange = (name: string, value?: unknown, interacted?: boolean) => void;
type ErrorChange = (name: string, errors?: readonly string[]) => void;

/** Runs an action of a field, a consent or a secondary button. */
type FormClick = (action: Action, params?: ActionRequestParams) => void;

export interface FormProps {
  formId?: string;
  /** Has to change whenever the host's data changes. Otherwise the form keeps what it has drawn. */
  dataId?: string;
  fields: readonly FormFieldValue[];
  submitButton?: SubmitButtonData;
  /** Whether the form is being sent. */
  isLoading?: boolean;
  /** The server's error messages, by the names of the fields. */
  serverErrorMap?: Readonly<Record<string, string>>;
  /** Sends the form. Despite its name, it isn't a React hook. */
  useSubmit?: (
    action: Action,
    values: Record<string, unknown>,
    isConsentGiven: boolean,
    consent: { consent: readonly (ConsentCheckboxState | boolean)[] },
  ) => void;
  onClick?: FormClick;
  /** The values that the host wants the fields to start with, by their names. */
  initFormData?: InitFormData;
  /** The chosen option ids of fields whose choice the host controls, by the names of the fields. */
  choices?: Readonly<Record<string, string | undefined>>;
  /** Called for each tap on an option, even if the option is already chosen. */
  onPick?: FormContextValue['onPick'];
  /** Fills the slot below the page's body, where a sticky submit area is drawn. */
  setComponent?: ContentControl['setComponent'];
  setProps?: ContentControl['setProps'];
  /** Draws the fields. Without it, the fields are drawn in a column. */
  renderComponent?: (layout: FieldsLayout) => ReactNode;
  onFormStateChange?: (state: FormState) => void;
  containerStyle?: ServerViewStyle;
}

export interface FieldsLayout {
  fields: readonly FormFieldValue[];
  onValueChange: ValueChange;
  onError: ErrorChange;
  onClick?: FormClick;
  formState: FormStateHandle;
  formId?: string;
}

let cardFactory: CardFactory | undefined;

/** The entry point of the form framework. Only the first factory of each kind is registered. */
export const ZeniForm = {
  registerCardFactory(factory: CardFactory): void {
    cardFactory ??= factory;
  },
  registerCustomFieldFactory(factory: BaseCustomFieldsFactory): void {
    FieldMapper.registerCustomMapper(factory);
  },
  Form: FormWithCards,
};

function FormWithCards(props: FormProps) {
  return (
    <CardFactoryProvider factory={cardFactory}>
      <KvForm {...props} />
    </CardFactoryProvider>
  );
}

/**
 * The form only gets new props from its host when one of these has changed. It may therefore call
 * an old version of the host's callbacks, and these have to read the host's current data
 * themselves.
 */
const KvForm = memo(
  FormView,
  (drawn, next) =>
    drawn.formId === next.formId &&
    drawn.dataId === next.dataId &&
    drawn.isLoading === next.isLoading &&
    drawn.serverErrorMap === next.serverErrorMap &&
    drawn.initFormData === next.initFormData &&
    drawn.choices === next.choices,
);

const noData: InitFormData = {};

function FormView(props: FormProps) {
  const { submitButton, initFormData = noData, onClick, formId, setComponent, setProps } = props;
  const { onPick } = props;
  const { formatViewStylesForUI } = useStyles();
  const [store] = useState(() =>
    createFormStore({
      ...getInitialFormState(props.fields, submitButton, initFormData),
      formId,
    }),
  );
  useHostData(store, props);
  // The props may be newer, but a new field is only drawn once the state has its start value.
  const fields = useStorePart(store, (state) => state.fields);
  useInteractionReset(store);

  const [coveredHeight, setCoveredHeight] = useState(0);
  const totalFields = fields.flatMap(({ name }) => name ?? []);
  const form = { store, initFormData, totalFields, onPick };
  const onValueChange: ValueChange = (name, value, interacted) => {
    store.dispatch(getValueChangeAction(name, value, interacted));
    revalidate(store, comparesWith(name));
  };
  const onError: ErrorChange = (name, errors) => store.dispatch(getErrorAction(name, errors));
  const area = submitButton && { submitButton, onSubmit: submitTo(props, store), onClick };

  return (
    <FormsContext value={form}>
      <View
        key={formId}
        style={[
          styles.form,
          submitButton?.sticky && { marginBottom: Math.max(coveredHeight, 110) },
          formatViewStylesForUI(props.containerStyle),
        ]}
      >
        {/* Without this, the button would show up alone while the fields' code still loads. */}
        <WhenLoaded views={fields.map((field) => FieldMapper.codeOf(field))}>
          <FormFieldsRenderer
            fields={fields}
            onValueChange={onValueChange}
            onError={onError}
            onClick={onClick}
            renderComponent={props.renderComponent}
            formId={formId}
          />
          {area?.submitButton.sticky && setComponent && setProps ? (
            <StickySubmitArea
              {...area}
              setComponent={setComponent}
              setProps={setProps}
              onCover={setCoveredHeight}
            />
          ) : (
            area && <FormSubmitButton {...area} />
          )}
        </WhenLoaded>
      </View>
    </FormsContext>
  );
}

/**
 * Because of its name, the React Compiler takes `useSubmit` for a hook. It would leave out the whole
 * component that calls it, so that each field would be drawn again whenever the form is.
 */
function submitTo({ useSubmit }: FormProps, store: FormStore): SubmitArea['onSubmit'] {
  return (action, isConsentGiven, checkboxes) => {
    store.dispatch(getSubmissionAction());
    useSubmit?.(action, formValues(store.getState(), checkboxes), isConsentGiven, {
      consent: checkboxes ?? [isConsentGiven],
    });
  };
}

/**
 * Puts the host's data into the form's state. It uses layout effects because they run before the
 * fields' views report their values.
 */
function useHostData(
  store: FormStore,
  { formId, fields, isLoading = false, initFormData, ...props }: FormProps,
): void {
  const { choices, serverErrorMap, onFormStateChange } = props;
  useLayoutEffect(() => {
    const drawn = store.getState();
    if (drawn.fields !== fields || drawn.formId !== formId) {
      store.dispatch(getFieldsAction(fields, initFormData, formId));
    }
    for (const [name, id] of Object.entries(choices ?? {})) {
      store.dispatch(getValueChangeAction(name, id, false));
    }
  }, [store, formId, fields, initFormData, choices]);

  useLayoutEffect(() => {
    for (const name of Object.keys(initFormData ?? {})) {
      store.dispatch(getErrorAction(name));
    }
  }, [store, initFormData]);

  useLayoutEffect(() => {
    if (serverErrorMap) {
      store.dispatch(getServerErrorMapAction(serverErrorMap));
    }
  }, [store, serverErrorMap]);

  useLayoutEffect(() => {
    function updateButton() {
      const { isDisabled } = submitButtonState(store.getState(), isLoading);
      store.dispatch(getButtonStateAction(isDisabled, isLoading));
    }
    updateButton();
    return store.subscribe(updateButton);
  }, [store, isLoading]);

  const tellHost = useEffectEvent(() => onFormStateChange?.(store.getState()));
  useEffect(() => {
    tellHost();
    return store.subscribe(() => tellHost());
  }, [store]);
}

/** A form that the user has left doesn't send itself until the user has changed it again. */
function useInteractionReset(store: FormStore): void {
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) {
      store.dispatch(getResetInteractionsAction());
    }
  }, [store, isFocused]);
}

/** Validates text boxes again after something other than their own text has changed. */
function revalidate(store: FormStore, isConcerned: (field: FormFieldValue) => boolean): void {
  for (const field of store.getState().fields) {
    const { name = '' } = field;
    const state = store.getState();
    const data = state.fieldValueMap.get(name)?.data ?? '';
    const isTouched = data !== '' || state.clientErrorMap.has(name);
    if (isTouched && typeof data === 'string' && isTextBox(field) && isConcerned(field)) {
      const errors = textErrors(field, data, state);
      store.dispatch(getErrorAction(name, errors.length ? errors : undefined));
    }
  }
}

const comparesWith =
  (changed: string) =>
  ({ name, validationRuleList }: FormFieldValue) =>
    name !== changed &&
    listOf(validationRuleList).some((rule) => rule.compareWithFieldName === changed);

/** The values that are sent with the form. Fields without a value are left out. */
export function formValues(
  { fieldValueMap }: FormState,
  checkboxes: readonly ConsentCheckboxState[] = [],
): Record<string, unknown> {
  const held = [...fieldValueMap]
    .filter(([, { data }]) => data !== undefined)
    .map(([name, { data }]) => [name, data]);
  const ticks = checkboxes
    .filter(({ name }) => name !== undefined)
    .map(({ name, isChecked }) => [name, isChecked]);
  return Object.fromEntries([...held, ...ticks]);
}

type SubmitArea = Pick<SubmitButtonProps, 'submitButton' | 'onSubmit' | 'onClick'>;

/** The submit area, whose button is disabled and loading as the form's state says. */
function FormSubmitButton({
  submitButton,
  ...area
}: SubmitArea & Pick<SubmitButtonProps, 'containerStyle' | 'onLayout'>) {
  const { isDisabled, isLoading } = useFormPart(({ buttonState }) => buttonState);
  const { button } = submitButton;
  // The record's `disabled` only sets the form's first state. From then on, the fields decide.
  const value = button?.value && { ...button.value, disabled: undefined };
  return (
    <SubmitButton
      {...area}
      submitButton={{ ...submitButton, button: { ...button, value } }}
      isDisabled={isDisabled}
      isLoading={isLoading}
    />
  );
}

interface StickyAreaProps extends SubmitArea {
  /** Called with the height that the submit area covers at the end of the page. */
  onCover: (height: number) => void;
}

/** Shows the submit area in the slot below the page while the form's screen is in front. */
function StickySubmitArea({
  setComponent,
  setProps,
  submitButton,
  onSubmit,
  onClick,
  onCover,
}: StickyAreaProps & Pick<ContentControl, 'setComponent' | 'setProps'>) {
  const form = useContext(FormsContext);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) {
      return undefined;
    }
    const remove = setComponent(SubmitAreaBelowPage);
    setProps({ form, submitButton, onSubmit, onClick, onCover });
    return () => {
      remove();
      setProps();
    };
  }, [isFocused, form, submitButton, onSubmit, onClick, onCover, setComponent, setProps]);
  return null;
}

/** The slot lies outside of the form, so the form's context has to be provided again. */
function SubmitAreaBelowPage({
  form,
  onCover,
  ...area
}: StickyAreaProps & { form: FormContextValue }) {
  const { formatViewStylesForUI } = useStyles();
  return (
    // An error in the submit area must not take down the page around it.
    <ErrorBoundary resetKey={area.submitButton}>
      <FormsContext value={form}>
        <FormSubmitButton
          {...area}
          // The slot has no height, so `-y` is how far the submit area reaches up into the page.
          onLayout={({ nativeEvent }) => onCover(-nativeEvent.layout.y)}
          containerStyle={[
            styles.belowPage,
            formatViewStylesForUI(area.submitButton.containerStyle),
          ]}
        />
      </FormsContext>
    </ErrorBoundary>
  );
}

interface FieldsProps extends Omit<FieldsLayout, 'formState'> {
  renderComponent?: FormProps['renderComponent'];
}

function FormFieldsRenderer({ renderComponent, ...layout }: FieldsProps) {
  return renderComponent ? (
    <HostLayout {...layout} renderComponent={renderComponent} />
  ) : (
    layout.fields.map((field, index) => (
      <FormField key={field.name || index} field={field} {...layout} />
    ))
  );
}

/** A host that draws the fields itself gets the whole state of the form. */
function HostLayout({
  renderComponent,
  ...layout
}: FieldsProps & { renderComponent: NonNullable<FieldsProps['renderComponent']> }) {
  return renderComponent({ ...layout, formState: useFormState() });
}

interface FieldProps extends Omit<FieldsLayout, 'formState' | 'fields'> {
  field: FormFieldValue;
}

function FormField({ field, onValueChange, onError, onClick }: FieldProps) {
  const { name = '' } = field;
  const errors = useFieldErrors(name);
  const isLoading = useFormPart(({ buttonState }) => buttonState.isLoading);
  const FieldView = FieldMapper.getField(field);
  if (!FieldView) {
    return null;
  }
  const view = createElement(FieldView, {
    // The server sends each kind of field with the properties that its view reads.
    field: field as never,
    onChange: (value, interacted) => onValueChange(name, value, interacted),
    onError: (found) => onError(name, found),
    isErrored: errors !== undefined,
    onClick,
    isLoading,
  });
  return (
    <View>
      {field.formFieldType === FormFieldType.CUSTOM ? (
        view
      ) : (
        <WithErrorText text={errors?.[0]}>{view}</WithErrorText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { flexGrow: 1, gap: 12 },
  belowPage: {
    position: 'absolute',
    bottom: isIOS ? 46 : 0,
    width: '100%',
    alignSelf: 'center',
    zIndex: 1,
  },
});
