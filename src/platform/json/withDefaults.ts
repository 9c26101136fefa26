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

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
