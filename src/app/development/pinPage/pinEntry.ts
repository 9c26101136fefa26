import type { PinField } from '@/native/simulated/npci/pinPage';

/** The digits on a PIN page. They live in its view alone, and go with it. */
export interface PinEntry {
  /** One text for each field. */
  texts: string[];
  /** The field that takes the next digit. */
  active: number;
  /** The repetition held other digits. Nobody can see which of the two was wrong, so both are empty. */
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

/** A field gets a new text; once that is complete, the next field takes over. */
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

/** Whoever goes to another field has read that the PINs differ. */
export const moveTo = (entry: PinEntry, index: number): PinEntry =>
  index === entry.active ? entry : { ...entry, active: index, isMismatch: false };

/** A digit, or nothing for the key that deletes one. */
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

/** What the library makes its credential of. */
export const enteredPins = (fields: readonly PinField[], { texts }: PinEntry): string[] =>
  texts.filter((_, index) => !fields[index]?.isRepeated);
