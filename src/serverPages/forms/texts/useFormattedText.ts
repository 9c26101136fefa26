import { useEffect, useEffectEvent, useState } from 'react';
import { textOf } from '@/platform/json';
import { useFieldData } from '../FormsContext';

/** How an input shows a value in another form than the form holds it. */
export interface TextFormat {
  /** The value that a typed text stands for. Nothing refuses the text; the former one stays. */
  read: (typed: string, former: string) => string | undefined;
  show: (value: string) => string;
}

export interface FormattedInputProps {
  fieldName?: string;
  /** `isTyped` is false for a server's value that the input has put right. */
  onChange?: (value: string, isTyped: boolean) => void;
}

/** What is shown always comes from the value that will be sent. */
export function useFormattedText(
  { read, show }: TextFormat,
  { fieldName, onChange }: FormattedInputProps,
  startValue?: string,
) {
  const begin = () => ({ startValue, value: read(startValue ?? '', startValue ?? '') });
  const [own, setOwn] = useState(begin);
  if (own.startValue !== startValue) {
    // One of the app's own fields holds the text itself and hands it down as the start value.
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

  const putRight = useEffectEvent(() => {
    const shown = read(value, value) ?? '';
    if (shown !== value) {
      onChange?.(shown, false);
    }
  });
  // A fresh page may bring another value at any time. A typed one is in the right form already.
  useEffect(() => putRight(), [value]);

  return { text: show(value), change };
}
