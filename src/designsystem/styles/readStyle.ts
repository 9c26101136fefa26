import type { TesselDimension } from '../tokens/tesselDimension';
import type { StyleReader } from './styleReaders';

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
