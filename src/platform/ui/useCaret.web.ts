import { useRef, type ComponentRef } from 'react';
import type { TextInput, TextInputProps } from 'react-native';
import { caretInShown } from '../text/caret';

type ChangeHandler = NonNullable<TextInputProps['onChange']>;

/** Where a change has left the caret, as far as the input tells. */
export const caretIn = ({ target }: Parameters<ChangeHandler>[0]): number | undefined =>
  (target as unknown as HTMLInputElement).selectionStart ?? undefined;

/**
 * Keeps the caret at its place in a text input that shows something else than what was typed: a
 * browser would throw it to the end. For `TextInput`, beside its `value`.
 */
export function useCaret(_shown: string) {
  const ref = useRef<ComponentRef<typeof TextInput>>(null);
  return { ref, onChange: keepCaret };
}

const keepCaret: ChangeHandler = ({ target, nativeEvent }) => {
  const field = target as unknown as HTMLInputElement;
  const { value: typed, selectionStart: caret } = field;
  const { inputType } = nativeEvent as unknown as InputEvent;
  // A refused text is put back only after the handlers. Inputs for e-mail tell no caret.
  queueMicrotask(() => {
    if (caret !== null && field.value !== typed && document.activeElement === field) {
      const isForward = inputType === 'deleteContentForward';
      const place = caretInShown(typed, caret, field.value, isForward);
      field.setSelectionRange(place, place);
    }
  });
};
