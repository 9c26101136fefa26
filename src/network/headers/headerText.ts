/** Android's HTTP client takes ASCII alone; one other character would make the whole call fail. */
export function headerText(text: string): string {
  return text
    .trim()
    .replace(/[\ud800-\udfff]/gu, '\ufffd')
    .replace(/[^\t\x20-\x7e]+/gu, encodeURIComponent);
}

/** JSON that is safe in a header and reads the same. */
export function headerJson(value: unknown): string {
  return JSON.stringify(value).replace(
    /[^\x20-\x7e]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
}
