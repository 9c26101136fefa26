import { useEffect, useEffectEvent, useState } from 'react';
import { textOf } from '@/platform/json';
import { useFieldData } from '../FormsContext';

/** Converts between the value that the form holds and the text that the input shows. */
export interface TextFormat {
  /** Returns the value of a typed text, or `undefined` to refuse it and keep the former text. */
  read: (typed: string, former: string) => string | undefined;
  show: (value: string) => string;
}

export interface FormattedInputProps {
  fieldName?: string;
  /** `isTyped` is false if the input has only reformatted a value of the server. */
  onChange?: (value: string, isTyped: boolean) => void;
}

/** Keeps the text on screen in line with the value that will be sent. */
export function useFormattedText(
  { read, show }: TextFormat,
  { fieldName, onChange }: FormattedInputProps,
  startValue?: string,
) {
  const begin = () => ({ startValue, value: read(startValue ?? '', startValue ?? '') });
  const [own, setOwn] = useState(begin);
  if (own.startValue !== startValue) {
    // A custom field holds the text itself and passes it as the start value, also while typing.
    setOwn(begin());
  }
  const value = textOf(useFieldData(fieldName, own.value));

  function change(typed: string, isTyped = true) {
    const next = read(typed, value);
    if (next !== undefined) {
      setOwn({ startValue, value: next });
      onChange?.(next, isTyped);
    }
  }

  const reformat = useEffectEvent(() => {
    const shown = read(value, value) ?? '';
    if (shown !== value) {
      onChange?.(shown, false);
    }
  });
  // The server may send a new value at any time, which may need another format. Typed values don't
  // need that.
  useEffect(() => reformat(), [value]);

  return { text: show(value), change };
}
