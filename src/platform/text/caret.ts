/**
 * Where the caret belongs once a typed text is shown in another form, grouped for example. What
 * stands right of the caret hasn't been typed just now and stays there, whatever separators come
 * or go. A deleted separator comes back: the caret passes it, with the Delete key (`isForward`) to
 * the right, so that the next press deletes a character.
 */
export function caretInShown(
  typed: string,
  caret: number,
  shown: string,
  isForward = false,
): number {
  // A refused key leaves it on its side of a separator.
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
