import { parseOr } from '@/platform/json/parseOr';

export type Fields = Record<string, unknown>;

/** JSON has no maps: a field that is one is kept as its entries, in their order, under this name. */
const MAP_ENTRIES = '$mapEntries';

export function writeSliceRecord(fields: Fields): string {
  return JSON.stringify(
    convert(fields, (value) => (value instanceof Map ? { [MAP_ENTRIES]: [...value] } : value)),
  );
}

/** No fields for a missing or damaged record. */
export function readSliceRecord(text: string | null): Fields {
  return convert(parseOr<Fields>(text, {}), (value) => {
    const entries = (value as Fields | null | undefined)?.[MAP_ENTRIES];
    return Array.isArray(entries) ? new Map(entries) : value;
  });
}

function convert(fields: Fields, change: (value: unknown) => unknown): Fields {
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, change(value)]));
}
