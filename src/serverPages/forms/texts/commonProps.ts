import { Platform, type KeyboardTypeOptions } from 'react-native';
import { TextBoxInputType, type TextBoxFieldValue } from '@/network/wire/form';
import { ownEntry, textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';

/** The props that all text inputs share. Callers outside of forms build this object themselves. */
export interface CommonProps extends Pick<
  TextBoxFieldValue,
  | 'name'
  | 'label'
  | 'placeholder'
  | 'value'
  | 'subText'
  | 'inputType'
  | 'letterCase'
  | 'secureTextEntry'
  | 'autoFocus'
  | 'autoCapitalize'
  | 'next'
  | 'validationRegex'
  | 'minCharacters'
  | 'maxCharacters'
  | 'tooltipText'
  | 'viewType'
> {
  readOnly?: boolean;
  maxLength?: number;
  multiline?: boolean;
  placeholderTextColor?: string;
}

export function getCommonProps(field: TextBoxFieldValue): CommonProps {
  return {
    name: field.name,
    label: field.label,
    readOnly: field.disabled,
    placeholder: field.placeholder,
    // The server may send an amount as a number.
    value: field.value === undefined ? undefined : textOf(field.value),
    maxLength: field.maxCharacters,
    subText: field.subText,
    inputType: field.inputType,
    letterCase: field.letterCase,
    secureTextEntry: field.secureTextEntry,
    autoFocus: field.autoFocus,
    autoCapitalize: field.autoCapitalize,
    next: field.next,
    validationRegex: field.validationRegex,
    minCharacters: field.minCharacters,
    maxCharacters: field.maxCharacters,
    tooltipText: field.tooltipText,
    viewType: field.viewType,
  };
}

/** A keyboard without emoji. Browsers get the default one, as their e-mail input removes blanks. */
const noEmoji = isIOS ? 'ascii-capable' : Platform.OS === 'web' ? 'default' : 'email-address';

const keyboards: Readonly<Record<TextBoxInputType, KeyboardTypeOptions>> = {
  DEFAULT: 'default',
  NUMBER_PAD: 'number-pad',
  DECIMAL_PAD: 'number-pad',
  NUMERIC: 'numeric',
  EMAIL_ADDRESS: 'email-address',
  PHONE_PAD: 'phone-pad',
  CURRENCY: 'numeric',
  MASKED_NUMBER: 'numeric',
  ADORNMENT: 'default',
  REMARKS: 'default',
  NO_EMOJI: noEmoji,
};

/** `undefined` for a type that the app doesn't know. The phone then shows its default keyboard. */
export function getKeyBoardType(inputType?: string): KeyboardTypeOptions | undefined {
  return ownEntry(keyboards, inputType || TextBoxInputType.DEFAULT);
}
