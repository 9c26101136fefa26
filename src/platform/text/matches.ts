/** Whether a pattern of the server's occurs in the text. One that can't be read refuses nothing. */
export function matches(text: string, pattern: string | undefined): boolean {
  return readPattern(pattern)?.test(text) ?? true;
}

/** A pattern of the server's, where there is one that can be read. */
export function readPattern(pattern: string | undefined): RegExp | undefined {
  try {
    return pattern ? new RegExp(pattern) : undefined;
  } catch {
    return undefined;
  }
}
