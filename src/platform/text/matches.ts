/** Whether a text matches a pattern from the server. Without a valid pattern, every text does. */
export function matches(text: string, pattern: string | undefined): boolean {
  return readPattern(pattern)?.test(text) ?? true;
}

/** Reads a pattern from the server. Returns `undefined` if it is missing or invalid. */
export function readPattern(pattern: string | undefined): RegExp | undefined {
  try {
    return pattern ? new RegExp(pattern) : undefined;
  } catch {
    return undefined;
  }
}
