/*
 * Picks the input for a text box by its `inputType` and connects it to the form. Each input
 * reports its text to `change`, which checks it against the field's rules and the form's current
 * state, then passes on first the errors and then the text. The `_render` functions are called
 * directly rather than mounted as components, so a hook inside one would run as a hook of
 * `TextBoxField` and break when the input type changes.
 */
import { useContext, type ReactElement } from 'react';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextBoxInputType, type TextBoxFieldValue } from '@/network/wire/form';
import { ownEntry } from '@/platform/json';
import { MASKED_LENGTH, textErrors } from '../fieldErrors';
import type { FieldViewProps } from '../FieldMapper';
import { FormsContext } from '../FormsContext';
import { AmountWithCurrency } from './AmountWithCurrency';
import { getCommonProps } from './commonProps';
import { InputAdornmentField } from './InputAdornmentField';
import { InputTextField, type InputStyles } from './InputTextField';
import { MaskInputField } from './MaskInputField';
import { RichInputTextField } from './RichInputTextField';

/** A text box of any input type. The field's errors are reported as the user types. */
export function TextBoxField({
  field,
  isErrored,
  onChange,
  onError,
  onClick,
}: FieldViewProps<TextBoxFieldValue>) {
  const { store } = useContext(FormsContext);
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();

  function change(text: string, isTyped: boolean) {
    // The state is read at the moment of the change, not during rendering. The new text is passed
    // separately, because `onChange` is called only after the check.
    const errors = textErrors(field, text, store.getState());
    // An empty array is truthy, so `undefined` stands for "no errors".
    onError(errors.length ? errors : undefined);
    onChange(text, isTyped);
  }

  const isAmount = field.inputType === TextBoxInputType.CURRENCY;
  // A missing type, or one without an entry such as "EMAIL_ADDRESS", gets the default field.
  const render = ownEntry(renderers, field.inputType ?? '') ?? _renderDefaultField;
  return render({
    field,
    isErrored,
    onClick,
    onChange: change,
    componentStyles: {
      inputStyle: formatTextStylesForUI(isAmount ? field.inputStyle : field.title?.style),
      containerStyle: formatViewStylesForUI(field.containerStyle),
      outerContainerStyle: formatViewStylesForUI(field.outerContainerStyle),
    },
  });
}

interface BoxProps extends Pick<
  FieldViewProps<TextBoxFieldValue>,
  'field' | 'isErrored' | 'onClick'
> {
  onChange: (text: string, isTyped: boolean) => void;
  componentStyles: InputStyles;
}

/**
 * "OUTLINE" isn't "OUTLINED": a field without `viewType` gets the thin frame of `InputTextField`,
 * not the thick one.
 */
function _renderDefaultField({ field, ...props }: BoxProps): ReactElement {
  return (
    <InputTextField
      {...props}
      commonProps={getCommonProps(field)}
      fieldName={field.name}
      viewType={field.viewType ?? 'OUTLINE'}
    />
  );
}

function _renderCurrencyField({ field, ...props }: BoxProps): ReactElement {
  return (
    <AmountWithCurrency
      {...props}
      commonProps={getCommonProps(field)}
      fieldName={field.name}
      viewType={field.viewType ?? 'OUTLINE'}
      currencyType={field.currencyType}
    />
  );
}

/**
 * `maxLength` includes the masked part, which `MaskInputField` subtracts. With `maxCharacters` 16
 * and `maskLength` 12, the user can enter 4 characters.
 */
function _renderMaskField({ field, isErrored, onChange, onClick }: BoxProps): ReactElement {
  return (
    <MaskInputField
      commonProps={getCommonProps(field)}
      fieldName={field.name}
      isErrored={isErrored}
      onChange={onChange}
      onClick={onClick}
      maxLength={field.maxCharacters ?? MASKED_LENGTH}
      mask={field.mask}
      maskLength={field.maskLength}
      maskPosition={field.maskPosition}
      specialCharIndices={field.specialCharIndices}
    />
  );
}

/**
 * The field's `maxCharacters` has no effect here, since `phoneFormat` fixes the length at ten
 * digits.
 */
function _renderPhoneField({ field, isErrored, onChange }: BoxProps): ReactElement {
  return (
    <RichInputTextField
      name={field.name}
      label={field.label}
      readOnly={field.disabled}
      isErrored={isErrored}
      onChange={onChange}
    />
  );
}

/**
 * As with the mask and phone inputs, `componentStyles` isn't passed on, so the server's styles
 * reach only the default and currency inputs.
 */
function _renderAdornmentField({ field, isErrored, onChange }: BoxProps): ReactElement {
  return (
    <InputAdornmentField
      commonProps={getCommonProps(field)}
      fieldName={field.name}
      isErrored={isErrored}
      onChange={onChange}
      position={field.position}
      text={field.text ?? ''}
    />
  );
}

/** The input types with a view of their own. The others only change the keyboard. */
const renderers: Readonly<Partial<Record<TextBoxInputType, (props: BoxProps) => ReactElement>>> = {
  CURRENCY: _renderCurrencyField,
  MASKED_NUMBER: _renderMaskField,
  PHONE_PAD: _renderPhoneField,
  ADORNMENT: _renderAdornmentField,
};
