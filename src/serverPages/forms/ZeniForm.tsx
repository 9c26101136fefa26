import { useIsFocused } from '@react-navigation/native';
import {
  createElement,
  memo,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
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
  submitGate,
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
  /** Version of the host's data. */
  dataId?: string;
  fields: readonly FormFieldValue[];
  submitButton?: SubmitButtonData;
  /** The form is being sent. */
  isLoading?: boolean;
  /** What the server refused, by the name of the field. */
  serverErrorMap?: Readonly<Record<string, string>>;
  /** Sends the form; no hook, despite its name. */
  useSubmit?: (
    action: Action,
    values: Record<string, unknown>,
    isConsentGiven: boolean,
    consent: { consent: readonly (ConsentCheckboxState | boolean)[] },
  ) => void;
  onClick?: FormClick;
  /** What the host wants the fields to start from. */
  initFormData?: InitFormData;
  /** What is chosen in fields whose host decides that itself, by their name. Else the form does. */
  choices?: Readonly<Record<string, string | undefined>>;
  /** Hears each tap on an option, also on the one that is chosen already. */
  onPick?: FormContextValue['onPick'];
  /** The slot below the page's body, for a submit area that stays in sight. */
  setComponent?: ContentControl['setComponent'];
  setProps?: ContentControl['setProps'];
  /** Draws the fields in place of the plain column. */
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

/** The way into the form framework. What hosts register first stays for all of them. */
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
 * A form takes over what its host gives only when one of these changes, so callbacks of the host's
 * may be old ones: they have to read what is current.
 */
const KvForm = memo(
  DrawnForm,
  (drawn, next) =>
    drawn.formId === next.formId &&
    drawn.dataId === next.dataId &&
    drawn.isLoading === next.isLoading &&
    drawn.serverErrorMap === next.serverErrorMap &&
    drawn.initFormData === next.initFormData &&
    drawn.choices === next.choices,
);

const noData: InitFormData = {};

function DrawnForm(props: FormProps) {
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
  // Those of a new record are drawn once the state knows what they start with.
  const fields = useStorePart(store, (state) => state.fields);
  useRest(store);

  const [coveredHeight, setCoveredHeight] = useState(0);
  const form = useMemo(
    () => ({ store, initFormData, totalFields: fields.flatMap(({ name }) => name ?? []), onPick }),
    [store, fields, initFormData, onPick],
  );
  const onValueChange: ValueChange = (name, value, interacted) => {
    store.dispatch(getValueChangeAction(name, value, interacted));
    checkAgain(store, comparesWith(name));
  };
  const onError: ErrorChange = (name, errors) => store.dispatch(getErrorAction(name, errors));
  const onSubmit: SubmitArea['onSubmit'] = (action, isConsentGiven, checkboxes) => {
    store.dispatch(getSubmissionAction());
    props.useSubmit?.(action, formValues(store.getState(), checkboxes), isConsentGiven, {
      consent: checkboxes ?? [isConsentGiven],
    });
  };
  const area = submitButton && { submitButton, onSubmit, onClick };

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
        {/* By itself the button would come first, at the place of the first field. */}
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
            <SlottedSubmitArea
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

/** Takes over what the host gives, before the views of the fields report anything. */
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
    function keepGate() {
      const { isDisabled } = submitGate(store.getState(), isLoading);
      store.dispatch(getButtonStateAction(isDisabled, isLoading));
    }
    keepGate();
    return store.subscribe(keepGate);
  }, [store, isLoading]);

  const tellHost = useEffectEvent(() => onFormStateChange?.(store.getState()));
  useEffect(() => {
    tellHost();
    return store.subscribe(() => tellHost());
  }, [store]);
}

/** A form that was left doesn't send itself until the user has changed it again. */
function useRest(store: FormStore): void {
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) {
      store.dispatch(getResetInteractionsAction());
    }
  }, [store, isFocused]);
}

/** Runs the rules of text boxes again: something beside their own text has changed. */
function checkAgain(store: FormStore, isConcerned: (field: FormFieldValue) => boolean): void {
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

/** What is sent: a field without data, which its view has never reported, isn't. */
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

/** The submit area as the form's state has it. */
function FormSubmitButton({
  submitButton,
  ...area
}: SubmitArea & Pick<SubmitButtonProps, 'containerStyle' | 'onLayout'>) {
  const { isDisabled, isLoading } = useFormPart(({ buttonState }) => buttonState);
  const { button } = submitButton;
  // The record's own `disabled` counts until the fields do.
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

interface SlottedArea extends SubmitArea {
  /** Hears how much of the page's end the area covers. */
  onCover: (height: number) => void;
}

/** Puts the submit area into the slot below the page while the form's screen is in front. */
function SlottedSubmitArea({
  setComponent,
  setProps,
  submitButton,
  onSubmit,
  onClick,
  onCover,
}: SlottedArea & Pick<ContentControl, 'setComponent' | 'setProps'>) {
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

/** The slot lies outside the form, whose state the area follows all the same. */
function SubmitAreaBelowPage({ form, onCover, ...area }: SlottedArea & { form: FormContextValue }) {
  const { formatViewStylesForUI } = useStyles();
  return (
    // The page around the slot isn't to fail with it.
    <ErrorBoundary resetKey={area.submitButton}>
      <FormsContext value={form}>
        <FormSubmitButton
          {...area}
          // The slot has no height: the area begins as far above it as it reaches into the page.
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

/** A host that draws the fields itself sees all of the form. */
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
    // Which record a view reads is between it and the server.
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
