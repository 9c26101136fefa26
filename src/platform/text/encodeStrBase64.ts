/** Base64 of the text's UTF-8 bytes. */
export function encodeStrBase64(text: string | null | undefined): string {
  const bytes = new TextEncoder().encode(text ?? '');
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}
