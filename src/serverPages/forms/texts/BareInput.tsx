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
  /** The text to show. The owner may reformat the typed text, and the caret keeps its position. */
  value: string;
  /** `caret` is the caret's position after the change, if it is known. */
  onChangeText?: (text: string, caret?: number) => void;
  isErrored?: boolean;
}

/** A text input without a frame. Its owner draws the frame, which shows the focus and errors. */
export function BareInput({ ref, isErrored, style, onChangeText, ...props }: Props) {
  const { ref: input, onChange: keepCaret } = useCaret(props.value);
  const caret = useRef<number>(undefined);
  useImperativeHandle<Input | null, Input | null>(ref, () => input.current);
  return (
    <TextInput
      {...props}
      {...useErrorProps(isErrored)}
      ref={input}
      // This is called right before `onChangeText`, which needs the caret.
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
  // Browsers draw their own outline unless both the style and the width are set.
  input: { outlineStyle: 'solid', outlineWidth: 0 },
});
