/** The parsed text, or the fallback where it is missing, empty, no JSON or JSON null. */
export function parseOr<T>(text: string | null | undefined, fallback: T): T {
  if (!text) {
    return fallback;
  }
  try {
    return (JSON.parse(text) as T | null) ?? fallback;
  } catch {
    return fallback;
  }
}

/** The entries of a list in server data. Holes are left out, and what is no list has none. */
export function listOf<T>(value: readonly (T | null | undefined)[] | null | undefined): T[] {
  return Array.isArray(value) ? value.filter((entry): entry is T => entry != null) : [];
}

/** A database row as a record of the app: a column without a value is a missing field. */
export function withoutNulls<Row extends object>(row: Row) {
  return Object.fromEntries(Object.entries(row).filter(([, value]) => value !== null)) as {
    [Field in keyof Row]: null extends Row[Field]
      ? Exclude<Row[Field], null> | undefined
      : Row[Field];
  };
}

/** A text in server data, which may come as a number. Anything else is an empty one. */
export function textOf(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

/** A text in server data that may be missing; one of another kind is. */
export function textOrNone<Text extends string>(value: Text | null | undefined): Text | undefined {
  return typeof value === 'string' ? value : undefined;
}

/** The entry filed under `key` itself: server text such as "constructor" finds nothing. */
export function ownEntry<T>(table: Readonly<Record<string, T>>, key: string): T | undefined {
  return Object.hasOwn(table, key) ? table[key] : undefined;
}

/**
 * A record in the form of its defaults: at every depth, a field that `given` lacks or has in another
 * kind takes the built-in value.
 */
export function withDefaults<T>(given: unknown, defaults: T): T {
  if (!isRecord(defaults)) {
    return isSameKind(given, defaults) ? (given as T) : defaults;
  }
  if (!isRecord(given)) {
    return defaults;
  }
  const fields = Object.entries(defaults).map(([key, builtIn]) => [
    key,
    withDefaults(given[key], builtIn),
  ]);
  return Object.fromEntries(fields) as T;
}

function isSameKind(one: unknown, other: unknown): boolean {
  return typeof one === typeof other && Array.isArray(one) === Array.isArray(other);
}

/** Whether server data is an object with fields, and neither a list nor null. */
export function isRecord(value: unknown): value is Record<string, unknown> {
  return isContainer(value) && !Array.isArray(value);
}

/**
 * Whether two values are the same data at every depth. A member that is undefined is none, as in
 * the copy of a record that was written as JSON.
 */
export function isSameData(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) {
    return true;
  }
  if (!isContainer(one) || !isContainer(other) || !isSameKind(one, other)) {
    return false;
  }
  const names = new Set([...Object.keys(one), ...Object.keys(other)]);
  return [...names].every((name) => isSameData(one[name], other[name]));
}

function isContainer(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

/**
 * A caught value as JSON text for events. An `Error` written as it is gives "{}", so its name and
 * message are taken out; its stack stays behind, it may hold user data.
 */
export function errorText(error: unknown): string {
  if (error instanceof Error) {
    return JSON.stringify({ name: error.name, message: error.message });
  }
  try {
    return JSON.stringify(error) ?? String(error);
  } catch {
    return String(error);
  }
}
