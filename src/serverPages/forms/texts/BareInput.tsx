import { useImperativeHandle, useRef, type ComponentRef, type Ref } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { caretIn, useCaret } from '@/platform/ui/useCaret';
import { useErrorProps } from '../ErrorText';

export type Input = ComponentRef<typeof TextInput>;

interface Props extends Omit<
  TextInputProps,
  'ref' | 'onChange' | 'onChangeText' | 'allowFontScaling'
> {
  ref?: Ref<Input | null>;
  /** May be the typed text in another form: the caret keeps its place. */
  value: string;
  /** `caret` is where the caret stands after the change, if the input tells. */
  onChangeText?: (text: string, caret?: number) => void;
  isErrored?: boolean;
}

/** A text input alone. What its owner draws around it shows the focus and errors. */
export function BareInput({ ref, isErrored, style, onChangeText, ...props }: Props) {
  const { ref: input, onChange: keepCaret } = useCaret(props.value);
  const caret = useRef<number>(undefined);
  useImperativeHandle<Input | null, Input | null>(ref, () => input.current);
  return (
    <TextInput
      {...props}
      {...useErrorProps(isErrored)}
      ref={input}
      // `onChangeText` is called right after it.
      onChange={(event) => {
        caret.current = caretIn(event);
        keepCaret(event);
      }}
      onChangeText={(text) => onChangeText?.(text, caret.current)}
      style={[styles.input, style]}
      allowFontScaling={false}
    />
  );
}

const styles = StyleSheet.create({
  // A browser's own outline ignores the width alone.
  input: { outlineStyle: 'solid', outlineWidth: 0 },
});
