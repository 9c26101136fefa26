import { useImperativeHandle, type ComponentRef, type Ref } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { useCaret } from '@/platform/ui/useCaret';
import { useErrorProps } from '../ErrorText';

export type Input = ComponentRef<typeof TextInput>;

interface Props extends Omit<TextInputProps, 'ref' | 'onChange' | 'allowFontScaling'> {
  ref?: Ref<Input | null>;
  /** May be the typed text in another form: the caret keeps its place. */
  value: string;
  isErrored?: boolean;
}

/** A text input alone. What its owner draws around it shows the focus and errors. */
export function BareInput({ ref, isErrored, style, ...props }: Props) {
  const { ref: input, ...caretProps } = useCaret(props.value);
  useImperativeHandle<Input | null, Input | null>(ref, () => input.current);
  return (
    <TextInput
      {...props}
      {...caretProps}
      {...useErrorProps(isErrored)}
      ref={input}
      style={[styles.input, style]}
      allowFontScaling={false}
    />
  );
}

const styles = StyleSheet.create({
  // A browser's own outline ignores the width alone.
  input: { outlineStyle: 'solid', outlineWidth: 0 },
});
