import {
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
  type RefObject,
} from 'react';
import type { TextInput, TextInputProps } from 'react-native';
import { caretInShown } from '../text/caret';

type ChangeHandler = NonNullable<TextInputProps['onChange']>;

interface CaretProps {
  onChange: ChangeHandler;
  /** Reaches the input, to focus it for example. */
  ref: RefObject<ComponentRef<typeof TextInput> | null>;
}

interface ChangeData {
  text: string;
  selection?: { end: number };
}

/** Where a change has left the caret, as far as the input tells. */
export const caretIn = ({ nativeEvent }: Parameters<ChangeHandler>[0]): number | undefined =>
  (nativeEvent as ChangeData).selection?.end;

/**
 * Keeps the caret at its place in a text input that shows something else than what was typed. By
 * themselves iOS keeps its distance from the end and Android its share of the length, so that the
 * next digit may land beside its place. For `TextInput`, beside its `value`.
 */
export function useCaret(shown: string): CaretProps {
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const [typed, setTyped] = useState({ text: shown, caret: 0 });

  const keepCaret = useEffectEvent(() => {
    if (typed.text !== shown) {
      const place = caretInShown(typed.text, typed.caret, shown);
      field.current?.setSelection(place, place);
    }
  });
  // After each key, refused ones too. The input's own effect, which puts the shown text back, comes
  // first; state brings both about at once, and the phone ignores what answers an older key.
  useLayoutEffect(() => keepCaret(), [typed]);

  return {
    ref: field,
    onChange: ({ nativeEvent }) => {
      const { text, selection } = nativeEvent as ChangeData;
      setTyped({ text, caret: selection?.end ?? text.length });
    },
  };
}
