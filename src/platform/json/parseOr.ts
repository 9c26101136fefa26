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
