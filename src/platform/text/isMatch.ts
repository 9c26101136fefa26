type Text = string | null | undefined;

/** Whether each word of the query is found within some word of the text. */
export function isMatch(query: Text, text: Text): boolean {
  if (query == null) {
    return true;
  }
  if (text == null) {
    return false;
  }
  const textWords = wordsOf(text);
  return wordsOf(query).every((word) => textWords.some((textWord) => textWord.includes(word)));
}

export function findMatches(query: Text, texts: string[]): string[] {
  return texts.filter((text) => isMatch(query, text));
}

function wordsOf(text: string): string[] {
  return text.trim().toLowerCase().split(' ');
}
