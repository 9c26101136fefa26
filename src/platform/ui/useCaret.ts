import {
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
  type RefObject,
} from 'react';
import type { TextInput, TextInputProps } from 'react-native';
import { caretInFormattedText } from '../text/caret';

type ChangeHandler = NonNullable<TextInputProps['onChange']>;

interface CaretProps {
  onChange: ChangeHandler;
  /** Gives the caller the input, for example to focus it. */
  ref: RefObject<ComponentRef<typeof TextInput> | null>;
}

interface ChangeData {
  text: string;
  selection?: { end: number };
}

/** The position of the caret after a change, or `undefined` if the input doesn't report it. */
export const caretIn = ({ nativeEvent }: Parameters<ChangeHandler>[0]): number | undefined =>
  (nativeEvent as ChangeData).selection?.end;

/**
 * Keeps the caret in its place in a text input that changes the typed text, for example by adding
 * commas. Otherwise iOS would keep the caret's distance from the end, and Android its share of the
 * length, so the next digit could land in the wrong place. Pass the result to the `TextInput` along
 * with its `value`.
 */
export function useCaret(shown: string): CaretProps {
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const [typed, setTyped] = useState({ text: shown, caret: 0 });

  const keepCaret = useEffectEvent(() => {
    if (typed.text !== shown) {
      const place = caretInFormattedText(typed.text, typed.caret, shown);
      field.current?.setSelection(place, place);
    }
  });
  // Runs after each key, even a refused one. The input's own effect runs first and puts the shown
  // text back. Because a state change causes both, they happen in the same render, and the phone
  // ignores them if the user has pressed another key since.
  useLayoutEffect(() => keepCaret(), [typed]);

  return {
    ref: field,
    onChange: ({ nativeEvent }) => {
      const { text, selection } = nativeEvent as ChangeData;
      setTyped({ text, caret: selection?.end ?? text.length });
    },
  };
}
