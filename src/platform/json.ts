/** Parses JSON text. Returns the fallback if the text is missing, empty, invalid or `null`. */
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

/** Reads a list in server data without its empty entries. Any other value gives an empty list. */
export function listOf<T>(value: readonly (T | null | undefined)[] | null | undefined): T[] {
  return Array.isArray(value) ? value.filter((entry): entry is T => entry != null) : [];
}

/** Turns a database row into a record of the app, which lacks the fields of empty columns. */
export function withoutNulls<Row extends object>(row: Row) {
  return Object.fromEntries(Object.entries(row).filter(([, value]) => value !== null)) as {
    [Field in keyof Row]: null extends Row[Field]
      ? Exclude<Row[Field], null> | undefined
      : Row[Field];
  };
}

/** Reads a text in server data, which may come as a number. Any other value gives an empty text. */
export function textOf(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

/** Reads an optional text in server data. A value of another type counts as missing. */
export function textOrNone<Text extends string>(value: Text | null | undefined): Text | undefined {
  return typeof value === 'string' ? value : undefined;
}

/** Looks up a key from the server. Inherited members such as "constructor" are not found. */
export function ownEntry<T>(table: Readonly<Record<string, T>>, key: string): T | undefined {
  return Object.hasOwn(table, key) ? table[key] : undefined;
}

/**
 * Gives server data the same fields as its defaults. At every depth, a field that `given` lacks or
 * has with another type takes the default value, and fields without a default are dropped.
 */
export function withDefaults<T>(given: unknown, defaults: T): T {
  if (!isRecord(defaults)) {
    return isSameType(given, defaults) ? (given as T) : defaults;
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

function isSameType(one: unknown, other: unknown): boolean {
  return typeof one === typeof other && Array.isArray(one) === Array.isArray(other);
}

/** Whether the value is an object with fields, and neither a list nor null. */
export function isRecord(value: unknown): value is Record<string, unknown> {
  return isContainer(value) && !Array.isArray(value);
}

/**
 * Whether two values hold the same data at every depth. An undefined field counts as missing, since
 * it is lost when a record is stored as JSON.
 */
export function isSameData(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) {
    return true;
  }
  if (!isContainer(one) || !isContainer(other) || !isSameType(one, other)) {
    return false;
  }
  const names = new Set([...Object.keys(one), ...Object.keys(other)]);
  return [...names].every((name) => isSameData(one[name], other[name]));
}

function isContainer(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

/**
 * Turns a caught error into JSON text for events. `JSON.stringify` would turn an `Error` into "{}",
 * so its name and message are picked out. Its stack is left out because it may hold user data.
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
