/** The entries of a list in server data. Holes are left out, and what is no list has none. */
export function listOf<T>(value: readonly (T | null | undefined)[] | null | undefined): T[] {
  return Array.isArray(value) ? value.filter((entry): entry is T => entry != null) : [];
}
