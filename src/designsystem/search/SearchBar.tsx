import type { ComponentRef } from 'react';
import type { StyleProp, TextInput, TextInputProps, TextStyle, ViewStyle } from 'react-native';
import type { GestureResponderEvent } from 'react-native';
import type { ImageValue } from '@/network/wire/value';

export interface SearchBarProps extends Omit<TextInputProps, 'style'> {
  searchIcon?: ImageValue;
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  /** While the field has no focus. */
  inputBorderColor?: string;
  isLoading?: boolean;
  /** The cross was tapped. The caller clears text and results. */
  handleInputCancel: (
    event: GestureResponderEvent,
    input: ComponentRef<typeof TextInput> | null,
  ) => void;
}

/** The field at the top of whatever can be searched. */
export function SearchBar(_props: SearchBarProps) {
  return null;
}
