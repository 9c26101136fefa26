import type { PinField } from '@/native/simulated/npci/pinPage';

/**
 * The digits on a PIN page. Only the view of the page has them, and they are gone when it closes.
 */
export interface PinEntry {
  /** One text for each field. */
  texts: string[];
  /** The field that takes the next digit. */
  active: number;
  /**
   * The repeated PIN was different. The user can't see which of the two was wrong, so both were
   * emptied.
   */
  isMismatch: boolean;
}

export const emptyEntry = (fields: readonly PinField[]): PinEntry => ({
  texts: fields.map(() => ''),
  active: 0,
  isMismatch: false,
});

const isFull = (fields: readonly PinField[], texts: string[], index: number) =>
  texts[index]?.length === fields[index]?.length;

export const isComplete = (fields: readonly PinField[], { texts }: PinEntry) =>
  fields.every((_, index) => isFull(fields, texts, index));

/** Changes the text of a field. Once the field is full, the next one becomes active. */
export function typeInto(
  fields: readonly PinField[],
  entry: PinEntry,
  index: number,
  typed: string,
): PinEntry {
  const text = typed.replace(/\D/g, '').slice(0, fields[index]?.length);
  const texts = [...entry.texts];
  texts[index] = text;
  if (fields[index + 1]?.isRepeated && text !== entry.texts[index]) {
    texts[index + 1] = '';
  }
  if (fields[index]?.isRepeated && isFull(fields, texts, index) && text !== texts[index - 1]) {
    texts[index - 1] = '';
    texts[index] = '';
    return { texts, active: index - 1, isMismatch: true };
  }
  const next = fields.findIndex((_, other) => !isFull(fields, texts, other));
  const goesOn = next !== -1 && isFull(fields, texts, index);
  return { texts, active: goesOn ? next : index, isMismatch: false };
}

/** Makes a field active. The message that the PINs differ disappears if it is another field. */
export const moveTo = (entry: PinEntry, index: number): PinEntry =>
  index === entry.active ? entry : { ...entry, active: index, isMismatch: false };

/** Handles a key press. Without a digit, it is the delete key. */
export function pressKey(fields: readonly PinField[], entry: PinEntry, digit?: string): PinEntry {
  const { texts, active } = entry;
  const text = texts[active] ?? '';
  if (digit !== undefined) {
    return typeInto(fields, entry, active, text + digit);
  }
  // In an empty field, the key deletes the last digit of the field before.
  const index = text === '' && active > 0 ? active - 1 : active;
  return typeInto(fields, entry, index, (texts[index] ?? '').slice(0, -1));
}

/** The PINs that the library gets, without the repeated one. */
export const enteredPins = (fields: readonly PinField[], { texts }: PinEntry): string[] =>
  texts.filter((_, index) => !fields[index]?.isRepeated);
