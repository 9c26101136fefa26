import { Platform } from 'react-native';
import type { TesselDimension } from '../tokens/sizes';

/** Converts one value of a server style for React Native. Undefined if the value can't be used. */
type StyleReader = (value: unknown, scale: TesselDimension) => string | number | undefined;

export type StyleReaders<ServerStyle> = Readonly<Partial<Record<keyof ServerStyle, StyleReader>>>;

/** Converts the keys that have a reader, in the order of the readers, and leaves out the others. */
export function readStyle<ServerStyle extends object>(
  readers: StyleReaders<ServerStyle>,
  style: ServerStyle,
  scale: TesselDimension,
): Record<string, string | number> {
  const result: Record<string, string | number> = {};
  for (const key in readers) {
    const value = style[key];
    const read = value == null ? undefined : readers[key]?.(value, scale);
    if (read !== undefined) {
      result[key] = read;
    }
  }
  return result;
}

export function text(value: unknown): string | undefined {
  return typeof value === 'string' && value !== '' ? value : undefined;
}

export function lowerCaseText(value: unknown): string | undefined {
  return text(value)?.toLowerCase();
}

/** Also reads numbers from texts such as "12" and "12px". */
export function number(value: unknown): number | undefined {
  const read = typeof value === 'string' ? numberIn(value) : value;
  return typeof read === 'number' && Number.isFinite(read) ? read : undefined;
}

/** With 0, a view is as large as its content. In a browser it would be empty, so "none" is used. */
export function flex(value: unknown): number | undefined {
  const read = number(value);
  return read === 0 && Platform.OS === 'web' ? ('none' as unknown as number) : read;
}

/** In points. Larger sizes are mistakes, and would push the rest of the page out of reach. */
export const LARGEST_SIZE = 10_000;

/** Reads a size and ignores it if it is too large. */
export function points(value: unknown): number | undefined {
  const read = number(value);
  return read === undefined || Math.abs(read) > LARGEST_SIZE ? undefined : read;
}

export function horizontalSize(value: unknown, scale: TesselDimension): number | undefined {
  const size = points(value);
  return size === undefined ? undefined : scale.normalizeHorizontal(size);
}

export function verticalSize(value: unknown, scale: TesselDimension): number | undefined {
  const size = points(value);
  return size === undefined ? undefined : scale.normalizeVertical(size);
}

/**
 * Reads a width or a height. Both are scaled by the width of the window, so that boxes keep their
 * proportions.
 */
export function boxSize(value: unknown, scale: TesselDimension): string | number | undefined {
  return percentage(value) ?? horizontalSize(value, scale);
}

export function numberOrPercentage(value: unknown): string | number | undefined {
  return percentage(value) ?? number(value);
}

export function opacity(value: unknown): number | undefined {
  const percent = percentOf(value);
  return percent === undefined ? number(value) : percent / 100;
}

export function unlessZero(read: StyleReader): StyleReader {
  return (value, scale) => (value === 0 ? undefined : read(value, scale));
}

function percentage(value: unknown): string | undefined {
  const percent = percentOf(value);
  return percent === undefined ? undefined : `${percent}%`;
}

function percentOf(value: unknown): number | undefined {
  return typeof value === 'string' && value.endsWith('%')
    ? number(value.slice(0, value.indexOf('%')))
    : undefined;
}

function numberIn(value: string): number | undefined {
  const digits = value.replace('px', '').trim();
  return digits === '' ? undefined : Number(digits);
}
