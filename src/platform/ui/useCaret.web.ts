import { useRef, type ComponentRef } from 'react';
import type { TextInput, TextInputProps } from 'react-native';
import { caretInFormattedText } from '../text/caret';

type ChangeHandler = NonNullable<TextInputProps['onChange']>;

/** The position of the caret after a change, or `undefined` if the input doesn't report it. */
export const caretIn = ({ target }: Parameters<ChangeHandler>[0]): number | undefined =>
  (target as unknown as HTMLInputElement).selectionStart ?? undefined;

/**
 * Keeps the caret in its place in a text input that changes the typed text, for example by adding
 * commas. Otherwise a browser would move the caret to the end. Pass the result to the `TextInput`
 * along with its `value`.
 */
export function useCaret(_shown: string) {
  const ref = useRef<ComponentRef<typeof TextInput>>(null);
  return { ref, onChange: keepCaret };
}

const keepCaret: ChangeHandler = ({ target, nativeEvent }) => {
  const field = target as unknown as HTMLInputElement;
  const { value: typed, selectionStart: caret } = field;
  const { inputType } = nativeEvent as unknown as InputEvent;
  // A refused text is put back only after the event handlers have run. The caret is null in inputs
  // for e-mail, which don't report it.
  queueMicrotask(() => {
    if (caret !== null && field.value !== typed && document.activeElement === field) {
      const isForward = inputType === 'deleteContentForward';
      const place = caretInFormattedText(typed, caret, field.value, isForward);
      field.setSelectionRange(place, place);
    }
  });
};
