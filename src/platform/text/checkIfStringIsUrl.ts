/** Whether the text is an absolute address and not just a path. */
export function checkIfStringIsUrl(text: string): boolean {
  try {
    return Boolean(new URL(text));
  } catch {
    return false;
  }
}
