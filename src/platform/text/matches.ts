/** Whether a pattern of the server's occurs in the text. One that can't be read refuses nothing. */
export function matches(text: string, pattern: string | undefined): boolean {
  try {
    return !pattern || new RegExp(pattern).test(text);
  } catch {
    return true;
  }
}
