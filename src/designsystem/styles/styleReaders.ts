import { Platform } from 'react-native';
import type { TesselDimension } from '../tokens/sizes';

/** What one value of a server style means to a view. Undefined where it means nothing. */
type StyleReader = (value: unknown, scale: TesselDimension) => string | number | undefined;

export type StyleReaders<ServerStyle> = Readonly<Partial<Record<keyof ServerStyle, StyleReader>>>;

/** Reads the keys that have a reader, in the readers' order, and drops the others. */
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

/** Also from text such as "12" and "12px". */
export function number(value: unknown): number | undefined {
  const read = typeof value === 'string' ? numberIn(value) : value;
  return typeof read === 'number' && Number.isFinite(read) ? read : undefined;
}

/** 0 leaves a view as large as its content; a browser would take its whole size away. */
export function flex(value: unknown): number | undefined {
  const share = number(value);
  return share === 0 && Platform.OS === 'web' ? ('none' as unknown as number) : share;
}

/** In points. A damaged size beyond it would push the rest of its page out of reach. */
export const LARGEST_SIZE = 10_000;

/** A size in points. */
export function points(value: unknown): number | undefined {
  const read = number(value);
  return read === undefined || Math.abs(read) > LARGEST_SIZE ? undefined : read;
}

export function across(value: unknown, scale: TesselDimension): number | undefined {
  const size = points(value);
  return size === undefined ? undefined : scale.normalizeHorizontal(size);
}

export function down(value: unknown, scale: TesselDimension): number | undefined {
  const size = points(value);
  return size === undefined ? undefined : scale.normalizeVertical(size);
}

/** Heights are scaled across as well, so that boxes keep their proportions. */
export function boxSize(value: unknown, scale: TesselDimension): string | number | undefined {
  return share(value) ?? across(value, scale);
}

export function numberOrShare(value: unknown): string | number | undefined {
  return share(value) ?? number(value);
}

export function opacity(value: unknown): number | undefined {
  const percent = percentOf(value);
  return percent === undefined ? number(value) : percent / 100;
}

export function unlessZero(read: StyleReader): StyleReader {
  return (value, scale) => (value === 0 ? undefined : read(value, scale));
}

function share(value: unknown): string | undefined {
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
