import { useLayoutEffect, useRef, type ComponentRef, type RefObject } from 'react';
import type { TextInput, TextInputProps } from 'react-native';
import { caretInShown } from '../text/caret';

interface CaretProps extends Pick<TextInputProps, 'onChange' | 'onSelectionChange'> {
  /** Reaches the input, to focus it for example. */
  ref: RefObject<ComponentRef<typeof TextInput> | null>;
}

interface ChangeData {
  text: string;
  selection?: { end: number };
}

/**
 * Keeps the caret at its place in a text input that shows something else than what was typed. By
 * themselves iOS keeps its distance from the end and Android its share of the length, so that the
 * next digit may land beside its place. For `TextInput`, beside its `value`.
 */
export function useCaret(shown: string): CaretProps {
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const caret = useRef(shown.length);
  const typed = useRef<{ text: string; caret: number }>(undefined);

  // After the input's own effect, which has put the shown text into the field.
  useLayoutEffect(() => {
    const { text, caret: typedCaret = 0 } = typed.current ?? {};
    typed.current = undefined;
    if (text !== undefined && text !== shown) {
      caret.current = caretInShown(text, typedCaret, shown);
      field.current?.setSelection(caret.current, caret.current);
    }
  }, [shown]);

  return {
    ref: field,
    onSelectionChange: ({ nativeEvent }) => {
      caret.current = nativeEvent.selection.end;
    },
    onChange: ({ nativeEvent }) => {
      const { text, selection } = nativeEvent as ChangeData;
      typed.current = {
        text,
        // Android tells where the caret is only after the text; what was right of it still is.
        caret: selection?.end ?? text.length - (shown.length - caret.current),
      };
    },
  };
}
