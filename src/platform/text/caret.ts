/**
 * Finds the position of the caret after a typed text was formatted, for example with commas. The
 * characters to the right of the caret stay to its right, whichever separators come or go.
 *
 * When the user deletes a separator, the formatting puts it back. The caret then moves past it, so
 * that the next press deletes a digit or letter. It moves to the left, or to the right if the
 * Delete key was used (`isForward`).
 */
export function caretInFormattedText(
  typed: string,
  caret: number,
  shown: string,
  isForward = false,
): number {
  // If the field has refused the typed key, the caret returns to where it was. The rule below could
  // put it on the other side of a separator.
  const before = caret - (typed.length - shown.length);
  if (before < caret && typed.slice(0, before) + typed.slice(caret) === shown) {
    return before;
  }
  const kept = withoutSeparators(typed.slice(caret)).length;
  let last = shown.length;
  for (let passed = 0; passed < kept && last > 0; last -= 1) {
    passed += withoutSeparators(shown.charAt(last - 1)).length;
  }
  if (isForward) {
    return last;
  }
  let first = last;
  while (first > 0 && !withoutSeparators(shown.charAt(first - 1))) {
    first -= 1;
  }
  return Math.max(first, Math.min(caret, last));
}

const withoutSeparators = (text: string) => text.replace(/[\s,/]/g, '');
